#include "app/session/MapPopups.h"

#include <vector>

#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "engine/Guard.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"
#include "game/shared/ITutorial.h"
#include "services/purchases/PurchasingService.h"
#include "ui/components/SubPanel.h"
#include "ui/framework/Overlay.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"

namespace app {

static const std::vector<popups::Step> AtTheStart = {
    popups::ShowServerGifts, popups::ShowNewPlace, popups::BeginMapTutorial,       popups::AskForName,
    popups::ShowDailyBonus,  popups::ShowRewards,  popups::ShowUnclaimedPurchases, popups::BeginLastTutorial,
};

static const std::vector<popups::Step> Later = {
    popups::ShowServerGifts, popups::ShowNewPlace,       popups::BeginMapTutorial,
    popups::AskForName,      popups::ShowNextDailyBonus, popups::ShowUnclaimedPurchases,
    popups::AskForRating,    popups::ShowLastLevel,      popups::BeginLastTutorial,
    popups::ShowAdvert,
};

MapPopups::Visit::Visit() {
    using StatueWindow = ui::OnScreen<ui::StatueDescriptionWindow>;
    statueWindows = StatueWindow::ReadyForInteractionEvent.Add(
        [this] { seenStatues.insert(StatueWindow::CurrentInstance()->StatueId()); });
}

static bool HasWindows() { return ui::WindowManager::Instance()->HasOpenedWindows(); }
static bool IsBusy() {
    return game::shared::ITutorial::Instance().IsPlaying() || HasWindows() || ui::IsScreenCovered();
}

void MapPopups::BeginVisit() {
    Stop();
    hasOpened = false;
    _visit = std::make_unique<Visit>();
    _visit->payments = services::PurchasingService::OnCompleted_PurchaseProcess.Add([this](const auto& result) {
        if (result.FailureReason == services::EFailureReason::None) HandOverPurchases();
    });
}

void MapPopups::ShowEventPopups() {
    BeginVisit();
    HandOverPurchases();
    OfferDailyBonus();
}

// The gift of the day waits for the server's time. Until that is there, only the first visit waits with it.
void MapPopups::ShowMapPopups() {
    BeginVisit();
    const bool isFirst = !std::exchange(_hasBegun, true);
    const bool isStart = !_firstRunCompleted && (isFirst || game::player::Player::Instance()->Clock().IsSet());
    const auto showing = _visit->showing;
    for (const popups::Step step : isStart ? AtTheStart : Later) {
        showing->AddAsyncAction([this, step](core::Action onDone) {
            if (!engine::Guarded([&] { step(*this, onDone); })) onDone();  // those behind it come all the same
            hasOpened = hasOpened || HasWindows();
        });
        if (step == popups::ShowDailyBonus) showing->AddSyncAction([this] { _firstRunCompleted = true; });
    }
    showing->AddSyncAction([this] { OfferDailyBonus(); });
    showing->Execute();
}

// The gift of the day also comes behind a lesson, and to whoever stays on the map while a day begins.
void MapPopups::OfferDailyBonus() {
    core::Juggler::Invoke(_visit.get(), 1, [this] {
        const core::Action again = WhileOnMap([this] { OfferDailyBonus(); });
        const bool hasToWait = IsBusy() || ui::SubPanel::IsOneSeen() || !game::map::MapScene::Instance()->IsAtRest();
        hasToWait ? again() : popups::ShowNextDailyBonus(*this, again);
    });
}

// What is paid while the player stays on the map, and nobody waits for it, doesn't wait for the next visit either.
void MapPopups::HandOverPurchases() {
    core::Juggler::Invoke(_visit.get(), 1,
                          [this] { IsBusy() ? HandOverPurchases() : popups::ShowUnclaimedPurchases(*this, [] {}); });
}

void MapPopups::OfferStatue(int statueId) {
    if (!_visit || _visit->seenStatues.contains(statueId)) return;
    if (IsBusy()) return core::Juggler::Invoke(_visit.get(), 1, [this, statueId] { OfferStatue(statueId); });
    ui::OpenStatueDescriptionWindow(game::library::StatueLibrary::Instance()->GetItem(statueId), "level");
}

void MapPopups::Stop() {
    if (const auto visit = std::move(_visit)) visit->showing->KillIfIncomplete();
}

}  // namespace app
