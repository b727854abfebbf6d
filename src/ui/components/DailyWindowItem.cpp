/*
 * Fills one day's card of the daily window with its rewards and shows whether it is still locked.
 * Load sets the callback, rewards and lock; CheckCurrentDayState can open the lock later, and the
 * animator's event reports back through that callback.
 */
#include "ui/components/DailyWindowItem.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"

namespace ui {

COMPONENT(DailyWindowItem, Component, _lockContent, _unlockContent, _dayLabel, _dropGroups, _openAnimator)
COMPONENT(DailyWindowFlyItem, Component, _dropImage)

void DailyWindowItem::Created() {
    // The event's name is ignored, so whatever event this animator sends runs the callback from
    // the latest Load.
    listening += _openAnimator->OnEvent.Add([this](const std::string&) { _onOpenAnimShowDone(); });
}

void DailyWindowItem::Load(const std::vector<game::shared::DropData>& drop, bool collect, int day,
                           core::Action OnOpenAnimShowDone) {
    _onOpenAnimShowDone = std::move(OnOpenAnimShowDone);
    LoadDrop(game::player::Drops(drop));
    _lockContent->SetActive(!collect);
    _unlockContent->SetActive(true);
    // The day is written only for a card that shows its lock.
    if (!collect)
        _dayLabel->SetText(std::to_string(day) + game::library::LocaleLibrary::Instance()->Locale()->windows.daily.day);
}

// As many things as the card has room for.
void DailyWindowItem::LoadDrop(const game::player::Drops& drops) {
    std::vector<game::player::DropItem> items = drops.money;
    items.insert(items.end(), drops.boosts.begin(), drops.boosts.end());
    for (const auto& lives : {drops.lives, drops.infiniteLives})
        if (lives.value > 0) items.push_back(lives);
    // Money comes first, then boosts, then lives, so with too few places the last ones are left
    // out. Places beyond the rewards aren't touched.
    for (size_t i = 0; i < std::min(items.size(), _dropGroups.size()); ++i) _dropGroups[i]->Load(items[i], false);
}

void DailyWindowItem::CheckCurrentDayState() {
    if (!_lockContent->ActiveSelf()) return;
    _lockContent->SetActive(false);
    _unlockContent->SetActive(true);
}

}  // namespace ui
