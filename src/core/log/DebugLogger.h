#pragma once
#include <deque>
#include <functional>

#include "base/InstanceOf.h"
#include "base/Log.h"
#include "core/Juggler.h"
#include "core/log/LogForm.h"

namespace core {

// Turns every error in the log into a report with the last ordinary lines as its context. In release builds reports go
// to the game server one at a time while the device is online; those left at the end wait for the next start.
class DebugLogger {
public:
    enum class SendMethodResult { Regular, IsSending, Exception, NothingToSend };

    // How it reaches the game around it. Implemented above; it may be set late, errors count from the beginning.
    class Game {
    public:
        virtual ~Game() = default;
        virtual GameFacts Facts() const = 0;
        virtual void SendLog(const std::string& index, const std::string& type, const std::string& document,
                             std::function<void(bool accepted)> onDone) = 0;
    };

    static DebugLogger* Instance() { return InstanceOf<DebugLogger>::Current(); }
    void SetGame(Game* game) { _game = game; }

    void ActivateAutoSync(int timeInSeconds);  // not in a development build
    void DeactivateAutoSync();
    void Dispose() { DeactivateAutoSync(); }
    void SaveErrors();  // the same
    void LoadErrors();  // of the last run, if it was of this version

    void CustomLog(const std::string& logString, const std::string& type);  // an error of a kind that callers name

    SendMethodResult SendErrorMessages(const std::deque<LogForm>& errors);  // the first that the server hasn't got
    const std::deque<LogForm>& ErrorMessages() const { return _errorMessages; }

    Life life;

private:
    void HandleLog(const logs::Entry& entry);
    void AddErrorMessage(const std::string& logString, std::string_view stackTrace, const std::string& type);
    void AddLogMessage(std::string_view logString);
    GameFacts Facts();
    engine::Routine AutoSync();

    InstanceOf<DebugLogger> _instance{this};
    Game* _game = nullptr;
    bool _askingForFacts = false;
    std::deque<std::string> _debugMessages;
    std::deque<LogForm> _errorMessages, _errorMessagesPrevSession;
    std::deque<std::string> _sentErrorMessages;
    int _autoSyncTime = 0;
    Juggler::Coroutine _timerCoroutine;
    bool _sendInProcess = false, _prevSessionsErrorsSyncing = false;
    Subscription _listening = logs::OnEntry().Add([this](const logs::Entry& entry) { HandleLog(entry); });
};

}  // namespace core
