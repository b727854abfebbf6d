/*
 * Makes a short row of reward views look like an endless reel. Update lowers all views by the part
 * of a slot that is done; after a whole slot, FinishStep moves the lowest view to the top and
 * gives it the next reward. Idle turning and spins share these steps, but only a spin counts them
 * and ends in a bounce. Init has to run before Spin or Reset, as it makes the views and fills the
 * list.
 */
#include "ui/components/TWInfiniteScrollWithSnap.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(TWInfiniteScrollWithSnap, Component, _spacing, _firstElementpadding, _lapsCount, _timeToSpin,
          _instantiationCount, _idleSpeed, _rewardTemplate, _content, Optional(_mask), Optional(_splitter))

// ---- What is on it

void TWInfiniteScrollWithSnap::Init(Rewards rewards) {
    _rewards = std::move(rewards);
    std::ranges::reverse(_rewards);
    const int count = std::min(_instantiationCount, static_cast<int>(_rewards.size()));
    for (int slot = 0; slot < count; ++slot) {
        auto& view = *_rewardTemplate->Instantiate(*_content).Get<DropGroup>();
        _spinnables.emplace_back(&view);
        LoadNext(view);
    }
    Reset();
    SetSplitter(false);
}

void TWInfiniteScrollWithSnap::LoadNext(DropGroup& view) {
    // The index wraps only when the next reward is needed, so between calls it may equal the size
    // of the list.
    if (_itemIndex == static_cast<int>(_rewards.size())) _itemIndex = 0;
    view.LoadOneDrop(game::player::Drops(_rewards[_itemIndex++].drop));
}

// The first view is the measure for all of them, so there has to be at least one.
float TWInfiniteScrollWithSnap::StepHeight() const {
    return _spinnables.front()->object.Get<engine::Rectangle>()->Size().y + static_cast<float>(_spacing);
}

void TWInfiniteScrollWithSnap::Place(DropGroup& view, float slot) const {
    view.object.Get<engine::Rectangle>()->SetAnchoredPosition(
        {0, StepHeight() * slot - static_cast<float>(_firstElementpadding)});
}

// The views keep their rewards and _itemIndex stays, so the next spin still counts from what is on
// the reel.
void TWInfiniteScrollWithSnap::Reset() {
    StopIdle();
    _isSpinning = false;
    _bounce.Kill();
    _lerp = 0;
    for (size_t slot = 0; slot < _spinnables.size(); ++slot) Place(*_spinnables[slot], static_cast<float>(slot));
}

void TWInfiniteScrollWithSnap::SetMask(bool show) {
    if (_mask) _mask->SetActive(show);
}

void TWInfiniteScrollWithSnap::SetSplitter(bool show) {
    if (_splitter) _splitter->SetActive(show);
}

// ---- How it turns

void TWInfiniteScrollWithSnap::Spin(int rewardIndex) {
    const int count = static_cast<int>(_rewards.size());
    // The drawn reward stops two slots below the top view, hence the 2. With eight rewards, three
    // laps and _itemIndex at 4, reward 2 needs 8 - 2 - 4 + 2 + 24 = 28 slots. The last view loaded
    // then holds entry 7 of the reversed list, and two below it is entry 5, which was reward 2.
    _distance = count - rewardIndex - _itemIndex + 2 + count * _lapsCount;
    SetSpeed();
    _spinTime = 0;
    _spinCount = 0;
    _isSpinning = true;
}

// It slows down evenly until it stands.
void TWInfiniteScrollWithSnap::SetSpeed() {
    // An evenly falling speed averages half of its start, hence the 2: 28 slots in 5 seconds start
    // at 11.2 slots a second.
    _speedStart = _speed = 2 * static_cast<float>(_distance) / static_cast<float>(_timeToSpin);
}

void TWInfiniteScrollWithSnap::Update() {
    if ((!_isSpinning && !_isIdleSpinning) || _spinnables.empty()) return;
    const float seconds = engine::Clock::Instance().Delta();
    _lerp += seconds * _speed;
    const float spun = std::min(_spinTime / static_cast<float>(_timeToSpin), 1.f);
    // This speed acts only in the next frame, so the reel covers rather a little more than
    // _distance than less, and doesn't stand still before its last slot.
    _speed = _isSpinning ? _speedStart * (1 - spun) : _idleSpeed;
    _spinTime += seconds;
    // After a long frame _lerp may be over 1; the views still go down one slot at most, and
    // FinishStep carries the rest over.
    for (size_t slot = 0; slot < _spinnables.size(); ++slot)
        Place(*_spinnables[slot], static_cast<float>(slot) - std::min(_lerp, 1.f));
    if (_lerp >= 1) FinishStep();
}

void TWInfiniteScrollWithSnap::FinishStep() {
    _lerp -= 1;
    std::rotate(_spinnables.begin(), _spinnables.begin() + 1, _spinnables.end());
    DropGroup& above = *_spinnables.back();
    Place(above, static_cast<float>(_spinnables.size()) - 1);
    LoadNext(above);
    if (_isSpinning && ++_spinCount >= _distance) StopSpin();
}

void TWInfiniteScrollWithSnap::StopSpin() {
    OnSpinBeginsToEnd();
    _isSpinning = false;
    // All views dip by 50 together and then come back to where they stood.
    engine::Sequence bounce;
    for (const auto& view : _spinnables) {
        const float height = view->object.transform.Position().y;
        bounce.Insert(0, MoveYTo(view->object, height - 50, 0.4f));
        bounce.Insert(0.4f, MoveYTo(view->object, height, 0.2f));
    }
    _bounce = bounce.SetOwner(this).OnComplete([this] { OnSpinDone(); });
}

}  // namespace ui
