/*
 * Connects the debug logger with the game: it starts the logger when the server's control data
 * allows it, and then answers its questions. The logger calls back through Facts for the state of
 * the game and through SendLog to deliver a report. Both can happen early in the start, so Facts
 * fills in what exists by then and leaves the other fields at their defaults.
 */
#include "game/host/ErrorReports.h"

#include "core/device/OperatingSystem.h"
#include "game/library/ControlLibrary.h"
#include "game/library/GameLibraryController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/scenes/SceneController.h"
#include "game/server/requests/Connection.h"

namespace game::host {

void ErrorReports::Begin(const shared::InitControlData& control) {
    if (!control.enableDebugLogger) return;
    _logger.LoadErrors();
    _logger.ActivateAutoSync(control.kibanaSyncTime);
}

core::GameFacts ErrorReports::Facts() const {
    core::GameFacts facts{.gameVersion = core::OperatingSystem::Info().GameVersion(),
                          .libraryVersion = library::GameLibraryController::GetCurrentVersionForLog(),
                          .platform = core::OperatingSystem::Info().ExternalPlatformName()};
    // Two tests, because the controller can be there while no scene is.
    if (const auto* controller = scenes::SceneController::Instance(); controller && controller->CurrentScene())
        facts.scene = controller->CurrentScene()->SceneName;
    if (player::Player* player = player::Player::Instance()) {
        const player::PlayerData& data = player->GetData();
        facts.uid = player->PlayerId();
        facts.session_id = static_cast<uint32_t>(data.sessionId);
        const bool hasTables = library::ControlLibrary::Instance();  // errors come before them and after them, too
        facts.level = static_cast<uint32_t>(hasTables ? player->CurrentLevelOrder() : player->RawCurrentLevelOrder());
        facts.registerStamp = data.registerStamp / 1000;
    }
    return facts;
}

void ErrorReports::SendLog(const std::string& index, const std::string& type, const std::string& document,
                           std::function<void(bool accepted)> onDone) {
    server::LogRequest::Send(index, type, document)
        ->Handle(std::function([onDone = std::move(onDone)](const server::RequestResult<server::Response>& result) {
            // Accepted means that the server has answered at all; without an answer the logger is
            // told false.
            onDone(result.HasAnswered());
        }));
}

}  // namespace game::host
