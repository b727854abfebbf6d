/*
 * Ties a row of booster buttons to the round's booster view and the player's purse. Load has to
 * run again for each round, because it subscribes to the BoostMechView that is current then; its
 * events and the purse's changes redraw the whole row. A tap starts a use, stops it or opens the
 * buying window, but takes nothing from the stock. That is done by the subscription from
 * ChargeBoosts, once a use has ended without being aborted.
 */
#include "app/session/BoostBar.h"

#include "engine/scene/Fields.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/player/rewards/Drops.h"
#include "match3/mechs/boost/BoostId.h"
#include "ui/components/Purse.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/BoostBuyWindow.h"

namespace app {

using game::match3scene::BoostMechView;
using game::match3scene::Match3Scene;
using match3::BoostId;
using ui::Purse;

COMPONENT(BoostSlot, BaseButton, _icon, _count, _chosen, _plus)
COMPONENT(BoostBar, Component, _slots)

static constexpr int Shown[] = {BoostId::WHIP, BoostId::LINE_TRANSFORMER, BoostId::MAUL, BoostId::PAW,
                                BoostId::REVERT_TURN};

// The board and the inventory number boosters differently: convertedBoosts pairs the board's
// number with the stock's. The boostId must be in that table, as the found pair is read straight
// away.
void BoostSlot::Load(int boostId) {
    _boostId = boostId;
    const auto& ids = BoostId::convertedBoosts;
    const int stockId = std::ranges::find(ids, boostId, &std::pair<int, int>::first)->second;
    _boost = game::library::BoostLibrary::Instance()->GetItem(stockId);
    _icon->SetSprite(game::player::BoostDropItem(stockId, 1).GetPreview(game::player::DropItem::PreviewSize::Normal));
}

int BoostSlot::Count() const { return Purse::Instance()->BoostCount(_boost->id); }

void BoostSlot::Refresh() {
    const int count = Count();
    const bool isChosen = BoostMechView::CurrentInstance()->CurrentBoostID() == _boostId;
    _chosen->SetActive(isChosen);
    _plus->SetActive(count == 0);
    _count->SetText(count == 0 ? "" : std::to_string(count));
}

void BoostSlot::PerformOnClick() {
    BaseButton::PerformOnClick();
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    if (!Match3Scene::Instance()->LevelRoundIsLoaded()) return;
    // This comes before the stock and CanUseBoost checks, so that a booster in hand can be put
    // back whatever they say.
    if (boosters.CurrentBoostID() == _boostId)
        boosters.OnPlayerWantsToStopBoostUsage();
    else if (Count() == 0)
        ui::OpenBoostBuyWindow(_boost, "inside_level");
    else if (boosters.CanUseBoost(_boostId))
        boosters.OnPlayerWantsToStartBoostUsage(_boostId);
}

void BoostBar::Load() {
    for (size_t i = 0; i < _slots.size(); ++i) _slots[i]->Load(Shown[i]);
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    // Drops the subscriptions of the round before, or each event would redraw the row once more
    // per Load.
    _changes.clear();
    _changes += boosters.BoostUsageStartedEvent.Add([this](int) { Refresh(); });
    _changes += boosters.BoostUsageStoppedEvent.Add([this](int, bool) { Refresh(); });
    _changes += Purse::Instance()->OnChanged.Add([this] { Refresh(); });
    _changes += ui::WindowManager::Instance()->OnWindowOpeningEvent.Add([](auto&) {
        // Windows also open where there is no board, so the view is looked up at that moment.
        if (auto* hub = BoostMechView::CurrentInstance()) hub->OnPlayerWantsToStopBoostUsage();
    });
    Refresh();
}

void BoostBar::Refresh() {
    for (const auto& slot : _slots) slot->Refresh();
}

Subscription ChargeBoosts() {
    return BoostMechView::CurrentInstance()->BoostUsageStoppedEvent.Add([](int stockId, bool aborted) {
        if (!aborted && !Match3Scene::Instance()->DebugMode()) Purse::Instance()->AddBoosts(stockId, -1);
    });
}

}  // namespace app
