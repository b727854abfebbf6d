#include "game/server/PingController.h"

#include "core/util/TimeUtil.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/server/requests/Connection.h"

namespace game::server {

PingController::PingController(const shared::ServerClock& device) : _device(device) {
    if (const auto control = library::ControlLibrary::Instance()->Client(); control->pingSyncTime > 0)
        _syncTime = control->pingSyncTime;
    _listeners +=
        RequestController::Instance()->OnSystemGet.Add([this](const SystemData& system) { OnSystemGet(system.time); });
    _listeners += core::Juggler::AddUpdateHandler([this] { Step(); });
    core::Juggler::StartCoroutine(this, Sync());
}

int64_t PingController::GetTimeStamp() const {
    if (_lastReceivedServerTime == 0) return _device.GetTimeStamp();
    return _lastReceivedServerTime / 1000 + _clientDelta;
}

void PingController::OnSystemGet(uint64_t time) {
    if (time == 0) return;
    _lastReceivedServerTime = static_cast<int64_t>(time);
    _clientDelta = 0;
    _lastStep = _device.GetTimeStamp();
}

// A jump of the device's clock counts as a second: the next answer tells how long it was.
void PingController::Step() {
    const int64_t now = _device.GetTimeStamp(), passed = now - std::exchange(_lastStep, now);
    const auto most = static_cast<int64_t>(library::ControlLibrary::Instance()->Client()->maxTimeDelta);
    _clientDelta += passed < 0 || (most != 0 && passed > most) ? 1 : passed;
}

bool PingController::IsAnswerOld() const { return _lastReceivedServerTime == 0 || _clientDelta >= _syncTime; }

engine::Routine PingController::Sync() {
    for (;;) {
        if (engine::OnlineStatus::Instance()->IsOnline() && IsAnswerOld() &&
            RequestController::Instance()->IsAuthorized())
            PingRequest::Send();
        co_await engine::RealSeconds(static_cast<float>(_syncTime));
    }
}

void PingController::GetCachedServerTime(std::function<void(int64_t)> onDone) const {
    if (_serverTimeDifference) return onDone(_device.GetTimeStamp() + *_serverTimeDifference);
    if (!engine::OnlineStatus::Instance()->IsOnline() || RequestController::IsExistsFatalError) return onDone(-1);
    PingRequest::Send()->Tell(this, [this, onDone = std::move(onDone)](const RequestResult<Response>& result) {
        if (result.system.time < 1000) return onDone(-1);  // it has failed, or tells no time
        const int64_t ahead = _device.GetTimeStamp() - core::TimeUtil::GetTimestamp();  // of developers
        const int64_t time = static_cast<int64_t>(result.system.time / 1000) + ahead;
        _serverTimeDifference = time - _device.GetTimeStamp();
        onDone(time);
    });
}

}  // namespace game::server
