/*
 * Leads a booster from being picked to its end, with at most one controller active. Starting locks
 * the normal input, creates the controller and announces it; `ApplayBoost` then marks the booster
 * as working, which bars stopping or replacing it. Every end goes through
 * `TryKillActiveBoostController`, which undoes all this.
 */
#include "game/match3scene/mechs/boost/BoostMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostControllerFactory.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "services/analytics/BoostRecords.h"

namespace game::match3scene {

using match3::BoostId;

// Defined here because the `unique_ptr` needs the complete controller class, which the header only
// declares.
BoostMechView::BoostMechView() = default;
BoostMechView::~BoostMechView() = default;

void BoostMechView::PerformClear() {
    // Doesn't ask `_isApplied`: the end of the level cuts off a working booster too.
    TryKillActiveBoostController(true);
    ListeningMechView::PerformClear();
}

int BoostMechView::CurrentBoostID() const { return _activeBoostController ? _activeBoostController->Boost()->Id : 0; }
int BoostMechView::CurrentStockID() const {
    return _activeBoostController ? BoostId::InventoryIdOf(CurrentBoostID()) : 0;
}

bool BoostMechView::CanStartBoostUsage() const {
    return !_isApplied && Mech()->api->SystemIsStable() &&
           !Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode();
}

void BoostMechView::OnPlayerWantsToStartBoostUsage(int boostId) {
    if (!CanStartBoostUsage()) return;
    match3::Boost* boost = Mech()->GetBoostById(boostId);
    if (!boost) throw std::logic_error("Unknown boost id!");
    InputMechView::CurrentInstance()->AddInteractionsLock();  // before the other booster gives its own back
    TryKillActiveBoostController(true);
    _activeBoostController = CreateBoostController(*boost, *this);
    // Subscribed before `Start`, so that a controller which applies its booster at once is heard.
    _applying = _activeBoostController->OnApplayBoost.Add([this] { ApplayBoost(); });
    BoostUsageStartedEvent(BoostId::InventoryIdOf(boostId));
    _activeBoostController->Start();
}

void BoostMechView::OnPlayerWantsToStopBoostUsage() {
    if (!_isApplied) TryKillActiveBoostController(true);
}

void BoostMechView::ApplayBoost() {
    _isApplied = true;
    OnApplayBoost();
}

void BoostMechView::TryKillActiveBoostController(bool withAbort) {
    const auto controller = std::move(_activeBoostController);  // it may be the caller
    // The member is empty by now, so a nested call ends here. The controller itself lives until
    // this method returns.
    if (!controller) return;
    if (!withAbort)
        services::LogBoostUsed(services::LevelTradePlace::Inside, BoostId::InventoryIdOf(controller->Boost()->Id));
    _applying = nullptr;
    // Reset before the event, so that its listeners don't find the ended booster still in the way.
    _isApplied = false;
    BoostUsageStoppedEvent(BoostId::InventoryIdOf(controller->Boost()->Id), withAbort);
    InputMechView::CurrentInstance()->RemoveInteractionsLock();
}

}  // namespace game::match3scene
