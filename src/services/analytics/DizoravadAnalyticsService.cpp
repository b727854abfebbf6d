/*
 * Queues records, sends them in batches and keeps the undelivered ones in a file. HandleCustom
 * sends session records at once and puts the others into _afterDelayLogs, which the SendBatches
 * coroutine empties through SendBatch and Send. OnAnswer decides whether a batch is done with or
 * goes to _pendingLogs, to wait until the device comes online. Initialize reads the last run's
 * records into _storedLogs, and SendStored sends them one batch after another. BeginSaving writes
 * all four lists on a thread, which EndSaving must collect before the next write.
 */
#include "services/analytics/DizoravadAnalyticsService.h"

#include "base/Text.h"
#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "engine/device/Folder.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/server/requests/Connection.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/GameEventData.h"

namespace services {
namespace {

using Logs = std::deque<std::string>;
using game::server::RequestController;

size_t MaxLogSize() {
    constexpr int Usual = 5;
    const auto* control = game::library::ControlLibrary::Instance();
    const auto client = control ? control->Client() : nullptr;
    // Zero and negative settings fall back to the usual size: with a batch size of 0 the queue
    // would never shrink and SendBatches would never end.
    return static_cast<size_t>(client && client->maxJsonItemCountForSend > 0 ? client->maxJsonItemCountForSend : Usual);
}

// Removes what it returns from the front of `from`, oldest first: with a limit of 5, seven records
// go as 5 and then 2.
Logs TakeBatch(Logs& from) {
    const auto end = from.begin() + static_cast<std::ptrdiff_t>(std::min(from.size(), MaxLogSize()));
    Logs batch(from.begin(), end);
    from.erase(from.begin(), end);
    return batch;
}

void Append(Logs& to, const Logs& more) { to.insert(to.end(), more.begin(), more.end()); }

std::string JoinLogs(const Logs& logs, std::string_view separator) {
    std::string text;
    for (const std::string& log : logs) text.append(text.empty() ? "" : separator).append(log);
    return text;
}

// The piece after the last separator is added too, and then npos ends the loop. Empty text would
// give one empty record, so TakeFromFile returns before that.
Logs SplitLogs(std::string_view text) {
    Logs logs;
    for (size_t end = 0; end != text.npos;) {
        end = text.find(GameEventData::SEPARATOR);
        logs.emplace_back(text.substr(0, end));
        if (end != text.npos) text.remove_prefix(end + std::strlen(GameEventData::SEPARATOR));
    }
    return logs;
}

// A record counts as whole if it parses and has a text "table" and an object "data"; one that was
// cut short fails to parse.
bool IsWhole(const std::string& log) {
    try {
        const Json record = Json::Parse(log);
        const Json *table = record.Find("table"), *data = record.Find("data");
        return table && std::holds_alternative<std::string>(table->value) && data &&
               std::holds_alternative<Json::Record>(data->value);
    } catch (const JsonError&) {
        return false;
    }
}

bool CanSend() {
    return engine::OnlineStatus::Instance()->IsOnline() && RequestController::Instance() &&
           !RequestController::IsExistsFatalError;
}

}  // namespace

void DizoravadAnalyticsService::Initialize() {
    DEBUG_LOG("Initialize DizoravadAnalyticsService");
    _listeners += core::Juggler::AddPauseHandler([this](bool isPaused) {
        if (isPaused) SaveToFile();
    });
    _listeners += engine::OnlineStatus::Instance()->OnChanged.Add([this](bool isOnline) {
        if (!isOnline) return;
        // What couldn't be sent goes back to the queue, behind the records already there. The
        // exchange empties _pendingLogs, so nothing is queued twice.
        Append(_afterDelayLogs, std::exchange(_pendingLogs, {}));
        StartSending();
    });
    _listeners += RequestController::Instance()->OnSessionError.Add([this] { _hasSessionEnded = true; });
    TakeFromFile();
    SendStored();
}

void DizoravadAnalyticsService::HandleCustom(const EventData& eventData) {
    const auto* record = dynamic_cast<const GameEventData*>(&eventData);
    if (!record || record->TableName().empty()) return;
    // Session records skip the delay and don't wait for a batch that is on its way.
    if (record->TableName() == "sessions") return Send({record->GetJson()}, {});
    _afterDelayLogs.push_back(record->GetJson());
    StartSending();
}

// ---- Batches

void DizoravadAnalyticsService::StartSending() {
    // The exchange lets only one SendBatches run at a time; a running one also takes records that
    // are added meanwhile.
    if (!std::exchange(_isSending, true)) core::Juggler::StartCoroutine(this, SendBatches());
}

engine::Routine DizoravadAnalyticsService::SendBatches() {
    constexpr float Delay = 3;
    while (!_afterDelayLogs.empty()) {
        // The delay comes before the batch is taken, so records of the next three seconds can
        // still join it.
        co_await engine::Seconds(Delay);
        while (_isBatchOnItsWay) co_await engine::NextFrame();
        SendBatch(TakeBatch(_afterDelayLogs));
    }
    _isSending = false;
}

void DizoravadAnalyticsService::SendStored() {
    if (!_storedLogs.empty()) SendBatch(TakeBatch(_storedLogs));
}

void DizoravadAnalyticsService::SendBatch(const Logs& batch) {
    // Must be set before Send, which calls back at once if it can't send; the callback clears the
    // flag.
    _isBatchOnItsWay = true;
    Send(batch, [this](bool isServerThere) {
        _isBatchOnItsWay = false;
        if (!isServerThere) {
            // They come before those that have just come back, as these may be what the server can't take.
            Logs rest = std::exchange(_storedLogs, {});
            Append(rest, std::exchange(_pendingLogs, {}));
            // Moves everything stored to the pending records, so SendStored below finds nothing
            // and the chain stops. After a success it sends the next stored batch instead, and
            // SendBatches has to wait until none is left.
            Keep(rest);
        }
        SendStored();
    });
}

void DizoravadAnalyticsService::Send(const Logs& batch, std::function<void(bool)> onDone) {
    // After a session error nothing is sent any more, and records are only kept for the file.
    if (_hasSessionEnded || !CanSend()) {
        Keep(batch);
        if (onDone) onDone(false);
        return;
    }
    Append(_inProcessLogs, batch);
    const AnalyticsPlayer* player = AnalyticsPlayer::Instance();
    game::server::StatRequest::Send("[" + JoinLogs(batch, ",") + "]", false, player ? player->SessionId() : 0)
        ->Tell(this, [this, batch, onDone = std::move(onDone)](const auto& result) {
            const bool isServerThere = OnAnswer(batch, result);
            if (onDone) onDone(isServerThere);
        });
}

// Records that the server can't take would come back at each start, and it answers nothing else after them.
bool DizoravadAnalyticsService::OnAnswer(const Logs& batch,
                                         const game::server::RequestResult<game::server::Response>& result) {
    // Removes one entry for each record, so an equal text from another batch stays. This must
    // precede FreeFile and Keep, or the records would still count as being on their way and be
    // saved twice.
    for (const std::string& log : batch)
        if (const auto sent = std::ranges::find(_inProcessLogs, log); sent != _inProcessLogs.end())
            _inProcessLogs.erase(sent);
    const bool isRefused = result.IsRefusedWith(game::server::RequestErrorCode::REQUIRED_PARAM_ERROR_CODE);
    if (isRefused) logs::Error("analytics: the server refuses {} records, they are dropped", batch.size());
    const bool isTaken = result.HasAnswered() || isRefused;
    isTaken ? FreeFile() : Keep(batch);
    _unanswered = isTaken ? 0 : _unanswered + 1;
    // A single failure of another kind still lets the stored batches go on. A network error, or a
    // second batch in a row that isn't taken, stops them.
    return _unanswered < 2 &&
           (!result.error || result.error->Code != game::server::RequestErrorCode::NETWORK_ERROR_CODE);
}

void DizoravadAnalyticsService::Keep(const Logs& unsent) {
    // The oldest go first when there are too many: 1998 pending and 5 new ones lose the first 3.
    Append(_pendingLogs, unsent);
    while (_pendingLogs.size() > MostKept) _pendingLogs.pop_front();
    SaveSoon();
}

// ---- The file

void DizoravadAnalyticsService::TakeFromFile() {
    const engine::Folder& folder = *engine::UserFolder::Instance();
    std::string text;
    try {
        if (folder.Exists(FILE_NAME)) text = folder.Read(FILE_NAME);
    } catch (const std::exception& failure) {
        logs::Error("analytics: stored records can't be read: {}", failure.what());
    }
    if (text.empty()) return;
    _isFileEmpty = false;
    _storedLogs = SplitLogs(text);
    if (const auto broken = std::erase_if(_storedLogs, [](const std::string& log) { return !IsWhole(log); }))
        logs::Error("analytics: {} of {} stored records are damaged, they are dropped", broken,
                    broken + _storedLogs.size());
}

// What has arrived would be sent again by the next start.
void DizoravadAnalyticsService::FreeFile() {
    if (_isFileEmpty) return;
    const bool isAllSent =
        _storedLogs.empty() && _pendingLogs.empty() && _inProcessLogs.empty() && _afterDelayLogs.empty();
    // Once all is sent the file is emptied at once; otherwise the change can wait for the next
    // regular save.
    isAllSent ? BeginSaving() : SaveSoon();
}

void DizoravadAnalyticsService::SaveSoon() {
    _isFileOutdated = true;
    if (!std::exchange(_isSaving, true)) core::Juggler::StartCoroutine(this, SaveNowAndThen());
}

engine::Routine DizoravadAnalyticsService::SaveNowAndThen() {
    constexpr float Pause = 30;
    // Writes at most once per pause. Another pass follows if SaveSoon was called meanwhile or if
    // EndSaving found that the write had failed.
    while (_isFileOutdated) {
        BeginSaving();
        co_await engine::Seconds(Pause);
        EndSaving();
    }
    _isSaving = false;
}

void DizoravadAnalyticsService::SaveToFile() {
    BeginSaving();
    EndSaving();
}

void DizoravadAnalyticsService::BeginSaving() {
    // Waits for the previous write, so that two threads never replace the file together. It may
    // also set _isFileOutdated, so it must come before the flag is cleared below.
    EndSaving();
    Logs all;
    // The lists are joined from stored to newly queued, so the limit cuts the stored ones first.
    // It cuts only this copy, not the lists.
    for (const Logs* logs : {&_storedLogs, &_pendingLogs, &_inProcessLogs, &_afterDelayLogs}) Append(all, *logs);
    while (all.size() > MostKept) all.pop_front();
    // Has to be read before `all` is moved into the thread.
    _isFileEmpty = all.empty();
    _isFileOutdated = false;
    _saving = std::async(std::launch::async,
                         [all = std::move(all), folder = engine::Folder(*engine::UserFolder::Instance())] {
                             folder.Replace(FILE_NAME, JoinLogs(all, GameEventData::SEPARATOR));
                         });
}

void DizoravadAnalyticsService::EndSaving() {
    if (!_saving.valid()) return;
    try {
        // Rethrows what the thread threw and leaves the future invalid, so a second call returns
        // at once.
        _saving.get();
    } catch (const std::exception& failure) {
        _isFileOutdated = true;
        core::Debug::LogError("DizoravadAnalyticsService SaveToFile exception : {}", failure.what());
    }
}

}  // namespace services
