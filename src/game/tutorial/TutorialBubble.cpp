/*
 * Sizes and places the bubble in which the cat speaks. Show takes the layout for the screen's
 * orientation, finds a width and height for the text, then mirrors the parts to the text's side
 * and moves the whole to its place. The order matters: ReLayoutContent places the back by the
 * width that SetText has settled on.
 */
#include "game/tutorial/TutorialBubble.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::tutorial {

using engine::Rectangle;
using engine::Vec2;
using library::TutorialStepLibItem;

COMPONENT(TutorialBubble, Component, _char, _tail, _back, _text)

static constexpr float HOR_POSITION_OFFSET = 400;  // of the cat from the middle, on the other side than the text
static constexpr float EDGE = 24;                  // that stays free beside it
static constexpr float GEAR_EDGE = 170;            // the same where a level's gear stands there

static bool IsVertical() { return ui::ScreenWatcher::Instance()->IsVertical(); }

void TutorialBubble::Show(const TutorialStepLibItem::Bubble& bubble) {
    const bool isThere = object.ActiveSelf();  // it follows a window that changes its size
    object.SetActive(true);
    const auto& layout = IsVertical() ? bubble.vLayout : bubble.hLayout;
    SetText(bubble.text, WidestText(layout.textLayout));
    ReLayoutContent(layout.textLayout);
    SetPosition(layout);
    // A bubble that is already up is only laid out anew, without popping up again.
    if (isThere) return;
    object.transform.SetScale({0, 0, 1});
    ScaleTo(object, 1, 0.25f).SetEase(engine::Ease::OutBack);
}

void TutorialBubble::Hide() {
    // Else a bubble hidden while it pops up would keep its running tween. The scale it stops at
    // doesn't matter, as the next Show begins at 0.
    engine::Tweens::KillThoseOf(object);
    object.SetActive(false);
}

float TutorialBubble::WidestText(TutorialStepLibItem::TextLayout layout) const {
    constexpr float LONG = 1.95f;  // from here on the gear stands above the boosters
    const Vec2 screen = Rectangle::Of(*object.Parent())->Size();
    const bool isAtGear = layout == TutorialStepLibItem::TextLayout::Left && screen.y > LONG * screen.x;
    // From the tail to the far edge of the screen. With a screen 1000 wide and the tail 100 from
    // the cat: 500 + 400 - 100 - 24 = 776, or 630 beside the gear.
    const float room = screen.x / 2 + HOR_POSITION_OFFSET - std::abs(Rectangle::Of(*_tail)->AnchoredPosition().x) -
                       (isAtGear ? GEAR_EDGE : EDGE);
    // Upright the constant is the least that is answered, otherwise it is the most.
    return IsVertical() ? std::max(VER_MAX_RECT_WIDTH, room) : std::min(HOR_MAX_RECT_WIDTH, room);
}

bool TutorialBubble::IsTextCutOff() const {
    return _text->Laid().Size().y > _text->rectangle.Size().y + 1 ||
           _text->Laid().Size().x > _text->rectangle.Size().x + 1;
}

void TutorialBubble::ApplyTextRectSize(Vec2 size) {
    _textRectSize = size;
    _back->rectangle.SetSize(size);
    // Measured after the back has its new size, since Ratio() has to tell how the text lies in
    // that size.
    _textBoundsSize = _text->Laid().Size();
}

// Wider in steps until it is as flat as it should be. A step that changes nothing is passed over.
void TutorialBubble::SetText(const std::string& text, float widest) {
    constexpr float RECT_SIZE_GROWTH_STEP = 40, SMALLEST_CHANGE = 1.001f;
    const float wanted = IsVertical() ? 0.25f : 0.2f;
    _text->SetText(text);
    ApplyTextRectSize({MIN_RECT_WIDTH, MIN_RECT_HEIGHT});
    float best = MIN_RECT_WIDTH, ratio = Ratio();
    while (ratio > wanted && _textRectSize.x < widest) {
        ApplyTextRectSize({std::min(_textRectSize.x + RECT_SIZE_GROWTH_STEP, widest), MIN_RECT_HEIGHT});
        const float now = Ratio();
        // The loop goes on from the best ratio so far. With 0.2 wanted and 0.5 at width 300: 0.4
        // at 340 is taken, 0.4 again at 380 is passed over, 0.15 at 420 is nearer, is taken and
        // ends it.
        if (std::abs(now - wanted) >= std::abs(ratio - wanted) || std::max(now / ratio, ratio / now) <= SMALLEST_CHANGE)
            continue;
        best = _textRectSize.x;
        ratio = now;
    }
    // The last width tried may have been passed over, so the best one is set again before the
    // height is measured.
    ApplyTextRectSize({best, MIN_RECT_HEIGHT});
    const float margins = _back->rectangle.Size().y - _text->rectangle.Size().y;
    // A text 180 high with margins of 40 gets 220; one of 250 would need 290 and gets 260.
    ApplyTextRectSize({best, std::clamp(_textBoundsSize.y + margins, MIN_RECT_HEIGHT, MAX_RECT_HEIGHT)});
}

void TutorialBubble::ReLayoutContent(TutorialStepLibItem::TextLayout layout) {
    const float side = layout == TutorialStepLibItem::TextLayout::Right ? 1 : -1;
    _char->transform.SetScale({side, 1, 1});
    Rectangle& tail = *Rectangle::Of(*_tail);
    // An earlier call may have left the tail on the left with a negative x, so only its distance
    // is kept.
    const float distance = std::abs(tail.AnchoredPosition().x);
    tail.SetAnchoredPosition({side * distance, tail.AnchoredPosition().y});
    _tail->transform.SetScale({side, 1, 1});
    // Half the width is added so that the near edge stays at the tail however wide the back is.
    _back->rectangle.SetAnchoredPosition(
        {side * (distance + _textRectSize.x / 2), _back->rectangle.AnchoredPosition().y});
}

void TutorialBubble::SetPosition(const TutorialStepLibItem::Layout& layout) {
    constexpr float TOP = 158, BOTTOM = 162;
    const Vec2 screen = Rectangle::Of(*object.Parent())->Size();
    const bool isRight = layout.textLayout == TutorialStepLibItem::TextLayout::Right;
    float fromTop = TOP;
    if (layout.vAlign == TutorialStepLibItem::VAlign::Center) fromTop = screen.y / 2;
    if (layout.vAlign == TutorialStepLibItem::VAlign::Bottom) fromTop = screen.y - BOTTOM;
    // The y is negative because it is counted down from the top: at the bottom of a screen 1000
    // high with a padding of 10 it is -(838 + 10) = -848.
    Rectangle::Of(object)->SetAnchoredPosition(
        {screen.x / 2 + (isRight ? -HOR_POSITION_OFFSET : HOR_POSITION_OFFSET) + static_cast<float>(layout.padding.x),
         -(fromTop + static_cast<float>(layout.padding.y))});
}

}  // namespace game::tutorial
