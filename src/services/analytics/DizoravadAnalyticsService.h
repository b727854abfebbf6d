#pragma once
#include <deque>
#include <functional>
#include <future>

#include "base/Event.h"
#include "base/Life.h"
#include "engine/motion/Routine.h"
#include "services/analytics/AnalyticsController.h"

namespace game::server {
struct Response;
template <class T>
struct RequestResult;
}  // namespace game::server

namespace services {

// Brings the records to the maker's own server, in small batches. Until the server has it a record stands in one of the
// lists below; all of them go into a file, from which the next start goes on: when the game pauses or ends, and, since
// it may be killed, some time after one couldn't be sent. One may arrive twice, none gets lost; but of those that pile
// up without a server only the newest are kept.
class DizoravadAnalyticsService final : public AnalyticsService {
public:
    static constexpr const char* FILE_NAME = "_AnalyticsTw.data";
    static constexpr size_t MostKept = 2000;

    ~DizoravadAnalyticsService() override { SaveToFile(); }

    bool IsInitialized() const override { return true; }
    EBroadcastChannel BroadcastChannel() const override { return EBroadcastChannel::Dizoravad; }
    void Initialize() override;
    void HandleCustom(const EventData& eventData) override;

    void SaveToFile();  // saves all records, and waits for the disk

    Life life;

private:
    using Logs = std::deque<std::string>;

    void TakeFromFile();
    void StartSending();
    engine::Routine SendBatches();
    void SendStored();
    void SendBatch(const Logs& batch);  // only one at a time, or they'd stand before requests that players wait for
    // Where nobody answers, the player's own requests would stand behind each further batch for as long as it waits;
    // and a server that is overloaded gets no rest. So what is stored waits for the next start then.
    void Send(const Logs& batch, std::function<void(bool isServerThere)> onDone);
    bool OnAnswer(const Logs& batch, const game::server::RequestResult<game::server::Response>& result);
    void Keep(const Logs& unsent);
    void FreeFile();
    void SaveSoon();
    engine::Routine SaveNowAndThen();
    void BeginSaving();  // lets a thread save the records, since a slow disk would hold up the frame
    void EndSaving();    // waits for that thread

    Logs _storedLogs;      // records from the file, which are sent first
    Logs _afterDelayLogs;  // records for the next batches
    Logs _inProcessLogs;   // records that are on their way to the server
    Logs _pendingLogs;     // records that couldn't be sent, and wait until the device comes online
    bool _isSending = false, _isBatchOnItsWay = false, _hasSessionEnded = false;
    int _unanswered = 0;  // batches in a row that the server hasn't taken
    bool _isFileEmpty = true, _isFileOutdated = false, _isSaving = false;
    std::future<void> _saving;
    Subscriptions _listeners;
};

}  // namespace services
