/*
 * Shows, one window at a time, the library's rewards that the player hasn't taken and whose
 * targeting fits. The list is collected once and handed on from callback to callback, each taking
 * one reward off it; when it is empty, `onDone` runs.
 */
#include <algorithm>

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "engine/Guard.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/gifts/AdminDropWindow.h"

namespace app::popups {

using RewardRows = std::vector<game::library::Row<game::library::RewardLibItem>>;

static void ShowEach(MapPopups& popups, RewardRows rewards, core::Action onDone) {
    if (rewards.empty()) return onDone();
    const auto next = rewards.back();
    rewards.pop_back();
    auto goOn = popups.WhileOnMap([=, &popups] { ShowEach(popups, rewards, onDone); });
    const bool canRead = engine::Guarded([&] { ui::OpenRewardWindow(*next, goOn); });
    if (!canRead) goOn();  // it waits for a later version of the game
}

void ShowRewards(MapPopups& popups, core::Action onDone) {
    if (game::shared::ITutorial::Instance().IsPlaying()) return onDone();
    auto& player = *game::player::Player::Instance();
    const auto& taken = player.GetData().rewards;
    RewardRows rewards;
    for (const auto& reward : game::library::RewardLibrary::Instance()->EnumerateItems())
        if (std::ranges::count(taken, reward->id) == 0 && player.CheckTargeting(reward->targeting))
            rewards.push_back(reward);
    // ShowEach takes from the back, where a vector gives up an item cheaply. Turned round, A, B, C
    // is stored as C, B, A, and A still comes first.
    std::ranges::reverse(rewards);
    ShowEach(popups, std::move(rewards), std::move(onDone));
}

}  // namespace app::popups
