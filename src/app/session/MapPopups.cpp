#include "app/session/MapPopups.h"

#include <vector>

#include "app/session/popups/Steps.h"
#include "engine/Guard.h"

namespace app {

static const std::vector<popups::Step> AtTheStart = {
    popups::ShowServerGifts,        popups::AskForName,   popups::ShowDailyBonus, popups::ShowRewards,
    popups::ShowUnclaimedPurchases, popups::ShowNewPlace, popups::BeginTutorial,
};

static const std::vector<popups::Step> Later = {
    popups::ShowServerGifts, popups::AskForName,    popups::ShowUnclaimedPurchases,
    popups::AskForRating,    popups::ShowLastLevel, popups::BeginTutorial,
    popups::ShowAdvert,
};

void MapPopups::ShowMapPopups() {
    Stop();
    hasOpened = false;
    _showing = std::make_shared<core::SerialProcess>();
    for (const popups::Step step : std::exchange(_firstRunCompleted, true) ? Later : AtTheStart)
        _showing->AddAsyncAction([this, step](core::Action onDone) {
            if (!engine::Guarded([&] { step(*this, onDone); })) onDone();  // those behind it come all the same
        });
    _showing->Execute();
}

void MapPopups::Stop() {
    if (auto showing = std::exchange(_showing, nullptr)) showing->KillIfIncomplete();
}

}  // namespace app
