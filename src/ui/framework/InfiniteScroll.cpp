/*
 * Shows a long list with a small set of views that are used again as it scrolls. InitData and
 * SetCount size the content, make the views and call Fill, which also runs whenever the scroll
 * view moves. Fill gives views their item numbers, places them and raises OnFill, so handlers have
 * to be added before the list is begun. Lengths run along the one axis that _type picks, from the
 * content's beginning. A view with index -1 is due to be filled.
 */
#include "ui/framework/InfiniteScroll.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/scene/Fields.h"

namespace ui {

using engine::Vec2;

COMPONENT(InfiniteScroll, CanvasPart, _type, _itemTemplate, _scrollSpeedMultiplier, _topPadding, _bottomPadding,
          _leftPadding, _rightPadding, _itemSpacing)

void InfiniteScroll::Created() {
    _scroll = object.Get<engine::ScrollView>();
    AllowDrag(true);
    listening += _scroll->OnMoved.Add([this](Vec2) { Fill(); });
    // A change of size begins the list anew, and so also takes it back to its start.
    listening += rectangle.WatchSize([this] { InitData(_count); });
}

void InfiniteScroll::AllowDrag(bool allowed) {
    _scroll->SetVertical(allowed && IsVertical());
    _scroll->SetHorizontal(allowed && !IsVertical());
}

// ---- Lengths

float InfiniteScroll::ItemSize() const { return Along(_itemTemplate->Get<Vec2>("size")); }

float InfiniteScroll::StartOf(int index) const {
    return (IsVertical() ? _topPadding : _leftPadding) + static_cast<float>(index) * Step();
}

float InfiniteScroll::Length() const {
    // StartOf(_count) counts a spacing after the last item, which is taken off here. Ten items of
    // 100 with paddings of 5 and a spacing of 2 make 5 + 1020 - 2 + 5 = 1028.
    return _count ? StartOf(_count) - _itemSpacing + (IsVertical() ? _bottomPadding : _rightPadding) : 0;
}

float InfiniteScroll::Scrolled() const {
    const Vec2 position = _scroll->Position();
    // The vertical position is 1 at the top and 0 at the bottom, hence the reversal. A list
    // shorter than the room counts as not scrolled.
    return (IsVertical() ? 1 - position.y : position.x) * std::max(Length() - Room(), 0.f);
}

// ---- Items

void InfiniteScroll::InitData(int count) {
    // Completing the move, and not just killing it, runs its last step, which allows dragging
    // again.
    _move.Complete();
    for (const View& view : std::exchange(_views, {})) Destroy(&view.rectangle->object);
    Resize(count);
    _scroll->SetPosition({0, 1});
    MakeViews();
    Fill();
}

void InfiniteScroll::SetCount(int count) {
    Resize(count);
    MakeViews();
    Fill();
}

void InfiniteScroll::Resize(int count) {
    _count = count;
    engine::Rectangle& content = *_scroll->Content();
    content.SetSize(IsVertical() ? Vec2{content.Size().x, Length()} : Vec2{Length(), content.Size().y});
}

void InfiniteScroll::MakeViews() {
    constexpr int SPARE = 4;
    if (_count > 0 && ItemSize() <= 0)
        return logs::Warning("Item {} is 0, can't create views", IsVertical() ? "height" : "width");
    // A room of 500 with items of 100 gets 5 + 4 = 9 views, while a list of 6 gets 6. There must
    // not be more views than items, or the upper bound in Fill would drop below 0.
    const int wanted = std::min(_count, static_cast<int>(std::ceil(Room() / ItemSize())) + SPARE);
    if (wanted == static_cast<int>(_views.size())) return;
    for (; static_cast<int>(_views.size()) > wanted; _views.pop_back()) Destroy(&_views.back().rectangle->object);
    while (static_cast<int>(_views.size()) < wanted)
        _views.push_back({engine::Rectangle::Of(_itemTemplate->Instantiate(_scroll->Content()->object))});
    for (View& view : _views) view.index = -1;  // which one shows what depends on how many there are
}

void InfiniteScroll::ShowEnd() {
    _scroll->SetPosition(IsVertical() ? Vec2{0, 0} : Vec2{1, 1});
    Fill();
}

void InfiniteScroll::Refresh() {
    for (View& view : _views) view.index = -1;
    Fill();
}

// Each number belongs to one item, whichever way one has come.
void InfiniteScroll::Fill() {
    const int views = static_cast<int>(_views.size());
    if (!views) return;
    // Begins one item before the first that is seen. With 9 views, a step of 102 and 1030 scrolled
    // that is 10 - 1 = 9, so items 9 to 17 have views. One step on, only 18 is filled: 18 % 9 = 0
    // is the view that 9 has left.
    const int first = std::clamp(static_cast<int>(Scrolled() / Step()) - 1, 0, _count - views);
    for (int index = first; index < first + views; ++index) {
        View& view = _views[static_cast<size_t>(index % views)];
        if (std::exchange(view.index, index) == index) continue;
        Place(*view.rectangle, index);
        view.rectangle->object.name = std::to_string(index);
        OnFill(index, view.rectangle->object);
    }
}

void InfiniteScroll::Place(engine::Rectangle& view, int index) const {
    const float start = StartOf(index), end = start + ItemSize();
    if (IsVertical()) {
        view.SetAnchors({0, 1}, {1, 1});
        // Offsets count upwards from the top edge, so an item from 311 to 411 gets -411 as its
        // lower and -311 as its upper one.
        view.SetOffsets({_leftPadding, -end}, {-_rightPadding, -start});
    } else {
        view.SetAnchors({0, 0}, {0, 1});
        view.SetOffsets({start, _bottomPadding}, {end, -_topPadding});
    }
}

bool InfiniteScroll::IsVisible(int index) const {
    const float start = StartOf(index) - Scrolled();
    return index >= 0 && index < _count && start < Room() && start + ItemSize() > 0;
}

// ---- Moving by itself

void InfiniteScroll::MoveTo(int index, float scrollSpeedMultiplier) {
    const float way = Length() - Room();
    if (way <= 0) return;
    // Turns the place into a share of the way that can be scrolled: 311 of 528 is about 0.59, or
    // 0.41 as a vertical position. The first place goes to 0 so that the padding before it is
    // seen, too.
    const float begin = index > 0 ? StartOf(index) : 0, part = std::clamp(begin / way, 0.f, 1.f);
    const Vec2 target = IsVertical() ? Vec2{0, 1 - part} : Vec2{part, 1};
    const float distance = std::abs(Along(target) - Along(_scroll->Position()));
    const float speed = scrollSpeedMultiplier < 0 ? _scrollSpeedMultiplier : scrollSpeedMultiplier;
    // The old move has to go before dragging is forbidden, as its end would allow it again in the
    // middle of the new one.
    _move.Kill();
    _scroll->Stop();
    AllowDrag(false);
    _move = engine::Animate<Vec2>([this] { return _scroll->Position(); },
                                  [this](Vec2 position) { _scroll->SetPosition(position); }, target,
                                  speed > 0 ? distance / speed : 0)
                .SetEase(engine::Ease::InOutSine)
                .SetOwner(this)
                .OnComplete([this] { AllowDrag(true); });
}

}  // namespace ui
