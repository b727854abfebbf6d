/*
 * Fills the card of one day with its rewards and switches it between locked and open. Load stores
 * the caller's callback, which runs on events of the opening animator.
 */
#include "ui/components/rewards/DailyWindowItem.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"

namespace ui {

COMPONENT(DailyWindowItem, Component, _lockContent, _unlockContent, _dayLabel, _dropGroups, _openAnimator,
          Optional(_takenMark))
COMPONENT(DailyWindowFlyItem, Component, _dropImage)

void DailyWindowItem::Created() {
    // Subscribed once, but the callback is read at each event, so a later Load replaces it. The
    // event's name isn't looked at.
    listening += _openAnimator->OnEvent.Add([this](const std::string&) { _onOpenAnimShowDone(); });
}

void DailyWindowItem::Load(const std::vector<game::shared::DropData>& drop, bool collect, int day,
                           core::Action OnOpenAnimShowDone) {
    _onOpenAnimShowDone = std::move(OnOpenAnimShowDone);
    LoadDrop(game::player::Drops(drop));
    _lockContent->SetActive(!collect);
    _unlockContent->SetActive(true);
    if (_takenMark) _takenMark->SetActive(collect);
    // The day is written only on a card that isn't collected yet.
    if (!collect) _dayLabel->SetText(std::to_string(day) + game::library::Texts<game::library::GiftTexts>()->daily.day);
}

// As many things as the card has room for.
void DailyWindowItem::LoadDrop(const game::player::Drops& drops) {
    const std::vector<game::player::DropItem> items = drops.Items();
    // With three groups and two items the third group is hidden; with four items the fourth isn't
    // shown.
    for (size_t i = 0; i < _dropGroups.size(); ++i) {
        _dropGroups[i]->object.SetActive(i < items.size());
        if (i < items.size()) _dropGroups[i]->Load(items[i], false);
    }
}

engine::Picture& DailyWindowItem::GetDropImage(size_t index) const {
    // Index 5 of three groups gives the last, 2. Without groups the subtraction wraps round and
    // at() throws.
    return _dropGroups.at(std::min(index, _dropGroups.size() - 1))->Image();
}

void DailyWindowItem::CheckCurrentDayState() {
    // No date is compared here: a locked card opens whenever this is called, so the caller decides
    // that the day has come.
    if (!_lockContent->ActiveSelf()) return;
    _lockContent->SetActive(false);
    _unlockContent->SetActive(true);
}

}  // namespace ui
