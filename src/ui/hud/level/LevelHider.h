#pragma once
#include "base/Ordered.h"
#include "engine/motion/Tween.h"
#include "match3/core/Grid.h"
#include "ui/hud/ScreenMask.h"

namespace ui {

// A stamp that lights a part of the board. A negative size mirrors it.
struct LevelHiderElementForm {
    std::shared_ptr<const engine::Texture> texture;
    engine::Rect rect;  // the stamp's place on the screen
};

// Dims the screen around a set of cells, and takes the touches where it is dark.
class LevelHider : public engine::Component {
public:
    using Forms = std::vector<LevelHiderElementForm>;

    void Show(Forms forms, float animDuration);
    virtual void Hide();
    void RenderHole(const engine::Object& place);  // lights a ring around something on the canvas
    static Forms GetFormsForLevelPoses(const OrderedSet<match3::GridCell>& cells);

    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    void Destroyed() override { _sequence.Kill(); }

private:
    void RenderForms();
    void FadeTo(float opacity, float seconds);

    engine::Ref<engine::TexturePicture> _hiderImage;
    std::unique_ptr<ScreenMask> _mask;  // what is dimmed and lit; made when it is first shown
    Forms _formsForRender;
    engine::Tween _sequence;
};

// Leaves three things lit: the board, the booster that is in the hand, and the cat, unless it lends its paw.
class LevelHiderPanel final : public LevelHider {
public:
    void Show();
    void Hide() override;

private:
    void Created() override;
    void Render(float animDuration);

    OrderedSet<match3::GridCell> _list;
    bool _showed = false;
    Subscriptions _screen, _lit;
};

}  // namespace ui
