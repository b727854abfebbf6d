/*
 * Collects log entries and turns the errors among them into reports. Ordinary lines wait in a
 * short queue, and an error copies that queue into a LogForm together with the facts of the
 * moment. The AutoSync coroutine hands the reports of the last run, then those of this one, to
 * SendErrorMessages, which starts no second one while an answer is awaited and remembers accepted
 * ones by their text. LoadErrors compares game versions, so SetGame has to come before it.
 */
#include "core/log/DebugLogger.h"

#include <algorithm>
#include <cctype>

#include "base/Text.h"
#include "core/log/Debug.h"
#include "core/storage/Storage.h"
#include "core/util/JsonUtility.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"

namespace core {

namespace {

constexpr size_t MaxMessageLength = 255, MaxTraceLength = 1023, MaxDebugLogCount = 20, MaxErrorLogCount = 50;
constexpr const char* CurrentVersionKey = "DebugObserverVer";
constexpr const char* LogFileName = "error.log";

struct MessageList {
    std::vector<LogForm> messageList;
    FIELDS(messageList)
};

template <class T>
void AddToQueue(std::deque<T>& queue, T item, size_t maxCount) {
    queue.push_back(std::move(item));
    while (queue.size() > maxCount) queue.pop_front();
}

size_t LengthOfCharacter(std::string_view text) {  // 0 if it doesn't begin with one in UTF-8
    // Past the end this gives 0, which is no continuation byte, so a character that is cut off
    // there fails the test below.
    const auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0; };
    const uint8_t first = byte(0);
    // The shifts leave only the marking bits of the first byte: 0xC3 >> 5 is 6, so two bytes are
    // expected. A byte that can't begin a character, such as 0x80, gives 0.
    const size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    for (size_t i = 1; i < length; ++i)
        if (byte(i) >> 6 != 2) return 0;
    // E0 80 80 would spell in three bytes what fits into fewer. Below, ED A0 would begin a
    // surrogate, and F4 90 lies above U+10FFFF.
    const bool isTooLong =
        first == 0xC0 || first == 0xC1 || (first == 0xE0 && byte(1) < 0xA0) || (first == 0xF0 && byte(1) < 0x90);
    const bool isNoCharacter = (first == 0xED && byte(1) >= 0xA0) || first > 0xF4 || (first == 0xF4 && byte(1) >= 0x90);
    return isTooLong || isNoCharacter ? 0 : length;
}

// A server refuses a report that quotes damaged bytes, and none after it would get out.
std::string Readable(std::string_view text) {
    std::string readable;
    while (!text.empty()) {
        const size_t length = LengthOfCharacter(text);
        readable += length > 0 ? text.substr(0, length) : "\uFFFD";
        // A bad byte counts as one step, so the loop can't stand still and finds the next good
        // character: 61 FF 62 becomes a, U+FFFD, b.
        text.remove_prefix(std::max<size_t>(length, 1));
    }
    return readable;
}

size_t LengthInAddress(std::string_view text) {
    const auto plain = std::ranges::count_if(
        text, [](char byte) { return std::isalnum(static_cast<unsigned char>(byte)) || byte == ' '; });
    // Three for a byte that is escaped, as in %3A, and one for a plain one: "a b:" has 4 bytes, 3
    // of them plain, which gives 12 - 6 = 6.
    return 3 * text.size() - 2 * static_cast<size_t>(plain);
}

// Reports travel inside an address, and servers refuse those above 8 KB: of the lines before the error, the oldest have
// to go. A long message is cut only where that isn't enough.
std::string Document(LogForm error, const GameFacts& facts) {
    constexpr size_t Longest = 7500, LongestMessage = 600;
    if (std::string document = error.ToJson(facts); LengthInAddress(document) <= Longest) return document;
    const std::string& lines = error.debugLog;
    // If the document is too long even with the share of the lines taken off, dropping them can't
    // be enough, so the message is shortened first.
    if (LengthInAddress(error.ToJson(facts)) > Longest + LengthInAddress(::ToJson(lines)))
        error.errorMessage = text::Prefix(error.errorMessage, LongestMessage);
    const size_t length = LengthInAddress(error.ToJson(facts));
    size_t cut = 0;
    // The cut moves behind the next line break, or to the end if there is none. With a length of
    // 8100 it stops once the lines before it account for 600 or more.
    while (cut < lines.size() && length > Longest + LengthInAddress(::ToJson(lines.substr(0, cut))))
        cut = std::min(lines.find('\n', cut), lines.size() - 1) + 1;
    error.debugLog.erase(0, cut);
    return error.ToJson(facts);
}

}  // namespace

void DebugLogger::HandleLog(const logs::Entry& entry) {
    if (entry.text.empty()) return;
    if (entry.kind == logs::Kind::Error || entry.kind == logs::Kind::Exception)
        AddErrorMessage(entry.text, entry.trace, entry.kind == logs::Kind::Error ? "Error" : "Exception");
    else
        AddLogMessage(entry.text);
}

void DebugLogger::CustomLog(const std::string& logString, const std::string& type) {
    if (logString.empty()) return;
    // The report comes first, so that its context doesn't repeat its own text; later reports do
    // get it as a line.
    AddErrorMessage(logString, {}, type);
    AddLogMessage(logString);
}

void DebugLogger::AddLogMessage(std::string_view logString) {
    AddToQueue(_debugMessages, std::string(text::Prefix(logString, MaxMessageLength)), MaxDebugLogCount);
}

void DebugLogger::AddErrorMessage(const std::string& logString, std::string_view stackTrace, const std::string& type) {
    LogForm form;
    form.errorMessage = Readable(logString);
    form.stackTrace = Readable(text::Prefix(stackTrace, MaxTraceLength));
    form.type = type;
    for (auto& line : _debugMessages) form.debugLog += Readable(line) + "\n";
    form.Fill(Facts());
    AddToQueue(_errorMessages, std::move(form), MaxErrorLogCount);
}

GameFacts DebugLogger::Facts() {
    if (!_game || _askingForFacts) return {};  // the answer may log errors itself
    // Lowers the flag also when the game throws; otherwise all later reports would go without
    // facts.
    struct Asking {
        explicit Asking(bool& flag) : flag(flag) { flag = true; }
        ~Asking() { flag = false; }
        bool& flag;
    } asking(_askingForFacts);
    return _game->Facts();
}

DebugLogger::SendMethodResult DebugLogger::SendErrorMessages(const std::deque<LogForm>& errors) {
    if (_sendInProcess) return SendMethodResult::IsSending;
    auto next = std::find_if(errors.begin(), errors.end(), [&](const LogForm& error) {
        // Reports stay in their queue after sending, so an accepted one is passed over by its
        // text. Equal errors thus go out once, as long as their text is among the last 50
        // accepted.
        auto& sent = _sentErrorMessages;
        return !error.errorMessage.empty() && std::find(sent.begin(), sent.end(), error.errorMessage) == sent.end();
    });
    if (next == errors.end() || !_game) return SendMethodResult::NothingToSend;
    // Raised before the call, so that an answer that comes inside it can lower it again.
    _sendInProcess = true;
    try {
        auto onDone = [this, message = next->errorMessage](bool accepted) {
            _sendInProcess = false;
            _isRefused = !accepted;
            if (accepted) AddToQueue(_sentErrorMessages, message, MaxErrorLogCount);
        };
        _game->SendLog("vaderuzoza", next->type, Document(*next, Facts()), While(this, onDone));
        return SendMethodResult::Regular;
    } catch (const std::exception& failure) {
        _sendInProcess = false;
        logs::Error("DebugLogger: smth went wrong on logRequest send exception message: {}", failure.what());
        return SendMethodResult::Exception;
    }
}

void DebugLogger::ActivateAutoSync(int timeInSeconds) {
    if (Debug::isDebugBuild || engine::Routines::IsRunning(_timerCoroutine)) return;
    constexpr int UsualTime = 10;  // without a time, whoever refuses them would be asked in each frame
    _autoSyncTime = timeInSeconds > 0 ? timeInSeconds : UsualTime;
    _timerCoroutine = Juggler::StartCoroutine(this, AutoSync());
}

void DebugLogger::DeactivateAutoSync() { Juggler::StopCoroutine(std::exchange(_timerCoroutine, {})); }

engine::Routine DebugLogger::AutoSync() {
    constexpr int PrevSessionSyncTime = 2;
    for (;;) {
        // With an interval of 10, reports of the last run go every 2 seconds, but every 10 after a
        // refusal, until one is accepted.
        int wait = _prevSessionsErrorsSyncing && !_isRefused ? PrevSessionSyncTime : _autoSyncTime;
        if (engine::OnlineStatus::Instance()->IsOnline()) {
            auto& errors = _prevSessionsErrorsSyncing ? _errorMessagesPrevSession : _errorMessages;
            if (SendErrorMessages(errors) == SendMethodResult::NothingToSend && _prevSessionsErrorsSyncing) {
                _errorMessagesPrevSession.clear();
                _prevSessionsErrorsSyncing = false;
            }
        }
        co_await engine::RealSeconds(static_cast<float>(wait));
    }
}

void DebugLogger::SaveErrors() {
    if (_errorMessages.empty() || Debug::isDebugBuild) return;
    MessageList list{{_errorMessages.begin(), _errorMessages.end()}};
    PlayerPrefsStorage(nullptr).Save(LogFileName, list);
}

void DebugLogger::LoadErrors() {
    if (std::exchange(_hasLoaded, true)) return;  // what has been stored since is still here, too
    PlayerPrefsStorage storage(nullptr);
    std::string version = Facts().gameVersion;
    // With no version stored, the list counts as written by this one. If "1.4" is stored and "1.5"
    // runs, the list is deleted unread.
    std::string writtenBy = storage.Load(CurrentVersionKey).Data.value_or(version);
    storage.Save(CurrentVersionKey, version);
    std::string stored = storage.Load(LogFileName).Data.value_or("");
    if (writtenBy == version && !stored.empty()) {
        try {
            for (auto& error : JsonUtility::FromJson<MessageList>(stored).messageList)
                _errorMessagesPrevSession.push_back(std::move(error));
        } catch (const JsonError&) {  // logged; the damaged list goes below
        }
        _prevSessionsErrorsSyncing = !_errorMessagesPrevSession.empty();
    }
    engine::Settings::Instance()->Delete(LogFileName);
}

}  // namespace core
