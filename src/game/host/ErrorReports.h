#pragma once
#include "core/log/DebugLogger.h"
#include "game/shared/InitControlData.h"

namespace game::host {

// Brings reports of errors to the game server, with what the game knows of itself at that moment.
class ErrorReports final : public core::DebugLogger::Game {
public:
    explicit ErrorReports(core::DebugLogger& logger) : _logger(logger) { _logger.SetGame(this); }
    ~ErrorReports() override { _logger.SetGame(nullptr); }
    void Begin(const shared::InitControlData& control);  // begins to send reports, if the server wants them

private:
    core::GameFacts Facts() const override;
    void SendLog(const std::string& index, const std::string& type, const std::string& document,
                 std::function<void(bool accepted)> onDone) override;

    core::DebugLogger& _logger;
};

}  // namespace game::host
