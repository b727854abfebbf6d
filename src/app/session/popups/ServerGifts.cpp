/*
 * Hands over the gifts that the server has sent, one window after the other, while the player is
 * online. A gift leaves the queue first, is checked against the boosts known here, then is entered
 * in the player's data and confirmed to the server. The window's callback starts the search for
 * the next one.
 */
#include <algorithm>

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "base/Log.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"
#include "game/player/sync/GameRequestController.h"
#include "ui/windows/gifts/AdminDropWindow.h"

namespace app::popups {

using game::player::Drops;
using game::player::Player;
using game::player::ResponseReward;

static std::optional<Drops> ReadGift(const ResponseReward& gift) {
    try {
        Drops drops(gift.drop);
        // Looked up before anything is given, so one unknown boost turns down the whole gift, not
        // a part of it. Its id is then neither noted nor confirmed.
        for (const auto& boost : drops.boosts)
            if (!game::library::BoostLibrary::Instance()->GetItem(boost.id))
                throw std::invalid_argument(fmt::format("there is no boost {}", boost.id));
        return drops;
    } catch (const std::invalid_argument& unknown) {  // a later version of the game may know it
        logs::Error("the server's gift {}: {}", gift.id, unknown.what());
        return {};
    }
}

// It is the player's when the server is told so. If the server doesn't hear it, it offers the gift again: then only the
// word is repeated.
static std::optional<int> TakeGift(int id, const Drops& drops) {
    auto& given = Player::Instance()->GetData().serverGifts;
    std::optional<int> transaction;
    if (std::ranges::count(given, id) == 0) {
        // Noted before the save, so that the same gift, offered again, is found here and brings no
        // second drop.
        given.push_back(id);
        transaction = Player::Instance()->Drop()->ApplyAnimatedDrop(drops);
        Player::Instance()->SaveData();
    }
    if (!game::player::SyncManager::IsOpenWhichStays()) game::player::TakeRewardsRequest::Send({id});
    return transaction;
}

// One window after the other.
void ShowServerGifts(MapPopups& popups, core::Action onDone) {
    auto* requests = game::player::GameRequestController::Instance();
    while (requests && !requests->rewards.empty() && engine::OnlineStatus::Instance()->IsOnline()) {
        // A copy, because the element itself is erased on the next line.
        const ResponseReward gift = requests->rewards.front();
        requests->rewards.erase(requests->rewards.begin());
        const auto drops = ReadGift(gift);
        const auto transaction = drops ? TakeGift(gift.id, *drops) : std::nullopt;
        // An unreadable gift or one given before has no transaction: no window, on to the next.
        if (!transaction) continue;
        logs::Info("GameUIController:: TryShowAdminReward");
        return ui::OpenAdminDropWindow(gift.title, gift.text, *drops, transaction,
                                       popups.WhileOnMap([&popups, onDone] { ShowServerGifts(popups, onDone); }));
    }
    onDone();
}

}  // namespace app::popups
