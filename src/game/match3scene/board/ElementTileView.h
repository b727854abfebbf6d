#pragma once
#include "game/match3scene/board/TileView.h"
#include "game/match3scene/gfx/M3GfxObject.h"

namespace game::match3scene {

// A tile that one animated element shows. Its clips: "off" for its end, "hint", "color", "on" and "off" for an undo.
class ElementTileView : public TileView {
public:
    using TileView::TileView;
    void ShowBlow() override { PlayOff("off"); }
    void ShowAppear() override {}
    void PerformHintAnimation() override { PlayAndRest("hint"); }
    void PlayOffForRevertTurnBoost(float delay) override { PlayOff("off", delay); }
    void PlayOnForRevertTurnBoost(float delay) override;

protected:
    virtual M3GfxAnimation& TakeElement() = 0;                  // under the tile's content
    virtual const char* BirthState() const { return nullptr; }  // how it comes into being in play
    virtual void Rest() { _mainAnim->GotoAndStop("idle"); }
    void PlayColorChangeAnimation() override { PlayAndRest("color"); }

    void PlayAndRest(const char* state, float delay = 0);
    void PlayOff(const std::string& state, float delay = 0);  // it leaves the view, and goes when it has played

    M3GfxAnimation* _mainAnim = nullptr;

private:
    void PerformLoad() override;
    void PerformClear() override;
};

}  // namespace game::match3scene
