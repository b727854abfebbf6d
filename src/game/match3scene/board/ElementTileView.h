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
    virtual M3GfxAnimation& TakeElement() = 0;  // takes the element out of its pool, as a child of the tile's content
    // The clip with which such a tile comes during play; null: none.
    virtual const char* BirthState() const { return nullptr; }
    virtual void Rest() { _mainAnim->GotoAndStop("idle"); }
    void PlayColorChangeAnimation() override { PlayAndRest("color"); }

    void PlayAndRest(const char* state, float delay = 0);
    // Takes the element off the view, plays this clip, and lets it go.
    void PlayOff(const std::string& state, float delay = 0);

    M3GfxAnimation* _mainAnim = nullptr;

private:
    void PerformLoad() override;
    void PerformClear() override;
};

}  // namespace game::match3scene
