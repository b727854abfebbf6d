#pragma once
#include "engine/canvas/ScrollView.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"

namespace ui {

// A list of any length on the scroll view beside it. There are only as many items as are seen, and a few more: whoever
// leaves at one end comes back at the other, and is filled anew.
class InfiniteScroll final : public engine::CanvasPart {
public:
    enum class ScrollType : uint8_t { Vertical, Horizontal };

    Event<int, engine::Object&> OnFill;  // told an item and the number of what it shows from now on

    void InitData(int count);  // begins a list of that length, in place of the old one
    void SetCount(int count);  // changes the list's length at its end: the player stays where he is
    void Refresh();            // fills all items anew that are seen
    void ShowEnd();            // jumps to the list's end
    void Clear() { InitData(0); }
    int Count() const { return _count; }
    void AddLastItem() { InitData(_count + 1); }
    void RemoveLastItem() { InitData(std::max(_count - 1, 0)); }
    bool IsVisible(int index) const;  // whether that place is seen, also in part

    // Moves the list so that this place comes first, as far as its end allows. The speed is in lists a second; 0 is a
    // jump, below 0 it is the list's own.
    void MoveTo(int index, float scrollSpeedMultiplier = -1);
    void MoveToEnd(float scrollSpeedMultiplier = -1) { MoveTo(_count - 1, scrollSpeedMultiplier); }

    void Fields(engine::FieldList& list) override;

private:
    struct View {
        engine::Ref<engine::Rectangle> rectangle;
        int index = -1;
    };
    void Created() override;
    void Resize(int count);
    void MakeViews();
    void Fill();
    void Place(engine::Rectangle& view, int index) const;
    void AllowDrag(bool allowed);

    bool IsVertical() const { return _type == ScrollType::Vertical; }
    float Along(engine::Vec2 size) const { return IsVertical() ? size.y : size.x; }
    float ItemSize() const;
    float Step() const { return ItemSize() + _itemSpacing; }
    float StartOf(int index) const;  // where that place begins, from the content's beginning
    float Length() const;            // the length of the whole list
    float Room() const { return Along(_scroll->Viewport().Size()); }
    float Scrolled() const;

    ScrollType _type = ScrollType::Vertical;
    std::shared_ptr<const engine::Template> _itemTemplate;
    float _scrollSpeedMultiplier = 2;
    float _topPadding = 5, _bottomPadding = 5, _leftPadding = 5, _rightPadding = 5, _itemSpacing = 2;

    engine::Ref<engine::ScrollView> _scroll;
    std::vector<View> _views;
    int _count = 0;
    engine::Tween _move;
};

}  // namespace ui
