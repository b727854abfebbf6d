/*
 * Keeps the list of samples and builds the world in which they open. Samples enter the list as
 * their static objects are constructed, so it is filled before anyone asks for All(). A Ground
 * then starts the server, points the game host at it, runs the stage until the game is ready, and
 * gives the player a known stock.
 */
#include "windows/Sample.h"

#include "Places.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "ui/framework/WindowManager.h"

namespace windows {

// The list is made at its first use. The order in which static objects of different sources are
// constructed is not fixed, so a global list might not exist yet when a sample registers.
static std::vector<const Sample*>& List() {
    static std::vector<const Sample*> list;
    return list;
}

Sample::Sample(std::string name, void (*open)(), const char* closedBy)
    : name(std::move(name)), open(open), closedBy(closedBy) {
    // Keeps the address, so a sample must stay where it is for as long as the list is used.
    List().push_back(this);
}

const std::vector<const Sample*>& All() { return List(); }

void SetLives(int count, int endlessMinutes) {
    game::player::Player& player = *game::player::Player::Instance();
    // Ends endless lives left by an earlier sample, before new minutes are added.
    player.GetData().lives.infiniteLivesEndStamp = 0;
    // The controller takes a difference: from 5 lives to 1 it is -4.
    player.Lives()->ChangeLiveDatas(count - player.Lives()->Count());
    player.Lives()->AddInfiniteLives(endlessMinutes);
}

static void SetStock() {
    game::player::Player& player = *game::player::Player::Instance();
    // Also a difference: a player with 20 keys gets 130.
    player.Money()->ChangeMoneyDatas(1, 150 - player.Money()->GetHardCount());
    auto& boosts = *player.Boosts();
    using game::library::BoostLibrary;
    for (auto [id, count] : {std::pair{BoostLibrary::ID_BOMB_AND_LINE, 3}, {BoostLibrary::ID_COLOR_BOMB, 1}})
        boosts.ChangeBoostData(id, count - boosts.GetBoostCount(id), true);
}

// The host needs the server's address and certificate, so server must stay declared before _host;
// members are built in the order of their declaration.
Ground::Ground(const std::filesystem::path& user, const std::string& language)
    : server({.content = BuildDir() + "/content", .accounts = user / "server"}),
      _host({.content = BuildDir() + "/content",
             .user = user,
             .silent = true,
             .locale = language,
             .server = server.Host(),
             .trusted = server.Certificate(),
             .testAnswers = {.store = "pay", .adverts = "watch", .network = "cancel"}}) {
    // Loading goes on only while the stage runs. The stock comes after it, as it needs the player.
    stage.RunUntil([this] { return _host.IsReady() && game::meta::Purchases::Instance()->IsReady(); });
    SetStock();
}

// Members are destroyed after this body, so the windows close while host and stage still exist.
Ground::~Ground() { ui::WindowManager::Instance()->CloseAllWindows(true); }

void Ground::Hold(bool upright) {
    stage.window.SetSize(upright ? 540 : 960, upright ? 960 : 540);
    hand.Wait(1.5f);
}

}  // namespace windows
