// Other tables, another game server, and a device without anything that was downloaded.
#include "core/Config.h"
#include "devtools/hud/FormWidget.h"
#include "devtools/hud/TakeStep.h"
#include "engine/device/Settings.h"
#include "game/player/Player.h"
#include "game/server/RequestController.h"
#include "game/shared/IApp.h"

namespace devtools {
namespace {

using game::player::Player;

constexpr const char* HostKey = "DEBUG_HOST";
bool isHostChosen = false;  // here, since the program began: it counts from the next start of the game on

// Empty in any mode but Hack, even though the player has a version then too. The callers take
// empty to mean that the usual tables are in use.
std::string CurrentHackedLibver() {
    const Player& player = *Player::Instance();
    return player.GetCurrentLibraryMode() == Player::LibraryMode::Hack ? player.GetCurrentLibver() : "";
}

// Without a session, or with an empty address, the host reads "none". The second line appears only
// between a choice of host and the reload that uses it.
std::string Hosts() {
    const auto name = [](const std::string& host) { return host.empty() ? std::string("none") : host; };
    auto* session = game::server::RequestController::Instance();
    const std::string now = session ? session->GetAuthData().apiUrl : "";
    return "Host: " + name(now) + (isHostChosen ? "\nNext: " + name(core::ServerConfig::GetHostUrl()) : "");
}

// Only these two, never what somebody has typed.
void ChooseHost(const std::string& host) {
    // Set in both places: the static value serves the running program, the setting keeps the
    // choice under HostKey. ForgetHost has to undo both.
    core::ServerConfig::DEBUG_HOST_URL = host;
    engine::Settings::Instance()->Set(HostKey, host);
    isHostChosen = true;
}
void ForgetHost() {
    core::ServerConfig::DEBUG_HOST_URL.clear();
    engine::Settings::Instance()->Delete(HostKey);
}

// The exchange hands the flag over and lowers it in one go. After a choice of host the first
// reload gets forgetServer = true, the next one false.
void Reload(const std::string& libver) {
    game::shared::IApp::Instance()->TryReloadGame(
        {.libver = libver, .forgetServer = std::exchange(isHostChosen, false)});
}

// Keeps Apply from reloading for nothing: with hacked version "5" in use, neither "5" nor an empty
// field passes, but "6" does.
bool IsNewVersion(FormWidget& panel) {
    const std::string& libver = panel.Typed("Version");
    return !libver.empty() && libver != CurrentHackedLibver();
}

// The two host buttons only record a choice and leave the panel open. A reload through one of the
// first two buttons has to follow, and "Usual ones" drops the chosen host again.
const NewTool library{
    {.name = "Library",
     .title = "Tables",
     .group = Group::Requests,
     .isVisible = InGame,
     .text = Hosts,
     .fields = {{"Version"}},
     .buttons =
         {Press("Apply", Then::CloseAll, [](FormWidget& panel) { Reload(panel.Typed("Version")); }).If(IsNewVersion),
          Press("Usual ones", Then::CloseAll,
                [] {
                    // Has to precede the reload, which would otherwise start with the debug host
                    // still set.
                    ForgetHost();
                    Reload("");
                })
              .If([] { return !CurrentHackedLibver().empty(); }),
          Cancel(),
          {"Production", Then::Stay, [] { ChooseHost(core::ServerConfig::PRODUCTION_HOST_URL); }},
          {"Development", Then::Stay, [] { ChooseHost(DEVELOPMENT_HOST); }},
          {"Emergency reset", Then::Stay, [] { return TakeStep("forget"); }}},
     .onOpen = [](FormWidget& panel) { panel.SetField("Version", CurrentHackedLibver()); }}};

}  // namespace
}  // namespace devtools
