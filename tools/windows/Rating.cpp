/*
 * Brings the player to the point where the game asks for a rating and lets the game's own
 * controller take it from there. Ask reads the trigger from a row of the library, sets the player
 * to match and opens the window. PromiseGiftsForRating changes that library first, and the change
 * stays for whatever is opened later.
 */
#include "game/library/prompts/RateUsWindowLibrary.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "ui/windows/profile/RateUsWindows.h"
#include "windows/Sample.h"

using game::library::RateUsWindowLibItem, game::library::RateUsWindowLibrary;

void windows::PromiseGiftsForRating() {
    auto rows = std::make_shared<std::vector<RateUsWindowLibItem>>();
    // Copies the rows, so that the changes go into a new list that Load then takes as a whole.
    // There must be at least one row, since front() is edited below.
    for (const auto& row : RateUsWindowLibrary::Instance()->EnumerateItems()) rows->push_back(*row);
    rows->front().windowType = RateUsWindowLibItem::ConstWindowType::STARS_AND_DROPS;
    // Two drops: 30 of currency 1, and one of boost 1.
    rows->front().drops = FromJson<std::vector<game::shared::DropData>>(
        R"([{"_id":1,"data":{"currency":[{"currencyID":1,"count":30}]}},{"_id":2,"data":{"boost":[{"boostID":1,"count":1}]}}])");
    RateUsWindowLibrary::Instance()->Load(rows);
}

namespace {

// As after the level that the row names.
template <int row>
void Ask() {
    game::player::Player& player = *game::player::Player::Instance();
    const auto& trigger = RateUsWindowLibrary::Instance()->GetItem(row)->showTrigger.front();
    player.GetData().sessionId = 100;
    // Forgets what earlier questions left behind, so that each opening starts from the same state.
    player.GetData().rateUsData = {};
    // The trigger's value is text and must be a number, or std::stoi throws. A value of "10" sets
    // the player to level 9.
    player.SetLevel(static_cast<uint32_t>(std::stoi(trigger.value) - 1), 3);
    game::meta::RateUsController::Instance()->OpenRateUsWindow(trigger.triggerType);
    ui::OpenRateUsWindowByType([] {});
}

const windows::Sample rating[] = {{"RateUsDropWindow",
                                   [] {
                                       // Must come before Ask, which reads its row from the
                                       // library as loaded.
                                       windows::PromiseGiftsForRating();
                                       Ask<1>();
                                   }},
                                  {"RateUsStarsWindow", Ask<2>},
                                  {"RateUsWithoutStarsWindow", Ask<3>},
                                  {"RateUsReviewWindow", [] { ui::OpenRateUsReviewWindow(); }}};

}  // namespace
