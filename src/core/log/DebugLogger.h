#pragma once
#include <deque>
#include <functional>

#include "base/InstanceOf.h"
#include "base/Log.h"
#include "core/Juggler.h"
#include "core/log/LogForm.h"

namespace core {

// Turns every error in the log into a report with the last ordinary lines as its context. In release builds reports go
// to the game server one at a time while the device is online; the last ones are stored, and sent again after the next
// start.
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
    void SetGame(Game* game) {
        _game = game;
        _sendInProcess = false;  // the last one's answer won't come any more
    }

    // Sends reports every so many seconds; does nothing in a development build.
    void ActivateAutoSync(int timeInSeconds);
    void DeactivateAutoSync();
    void Dispose() { DeactivateAutoSync(); }
    void SaveErrors();  // stores the last reports, sent or not; does nothing in a development build
    void LoadErrors();  // takes up the reports of the last run, if it was of this version; once

    // Reports an error under a type that the caller names.
    void CustomLog(const std::string& logString, const std::string& type);

    // Sends the first report that the server hasn't got.
    SendMethodResult SendErrorMessages(const std::deque<LogForm>& errors);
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
    bool _sendInProcess = false, _prevSessionsErrorsSyncing = false, _hasLoaded = false;
    bool _isRefused = false;  // the server hasn't taken the last report
    Subscription _listening = logs::OnEntry().Add([this](const logs::Entry& entry) { HandleLog(entry); });
};

}  // namespace core
