#include "game/server/PingController.h"

#include <algorithm>

#include "core/util/TimeUtil.h"
#include "engine/Clock.h"
#include "engine/Course.h"
#include "engine/device/OnlineStatus.h"
#include "engine/motion/Frame.h"
#include "game/library/ControlLibrary.h"
#include "game/server/requests/Connection.h"

namespace game::server {

PingController::PingController(const shared::ServerClock& device) : _device(device) {
    if (const auto control = library::ControlLibrary::Instance()->Client(); control->pingSyncTime > 0)
        _syncTime = control->pingSyncTime;
    _syncTime *= engine::CurrentCourse().pace;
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
    if (time == 0 || time > std::numeric_limits<int64_t>::max()) return;
    // An answer may be seconds on its way. It doesn't set the clock back, or a day would begin twice.
    const int64_t longestWay = int64_t{10'000} * engine::CurrentCourse().pace;
    const int64_t told = static_cast<int64_t>(time), own = GetTimeStamp() * 1000;
    const bool isLate = IsSet() && !_hasJumped && told < own && own - told <= longestWay;
    _lastReceivedServerTime = isLate ? own : told;
    _clientDelta = 0;
    _lastAnswer = engine::Clock::Instance().Uptime();
    _lastStep = _device.GetTimeStamp();
    _hasJumped = false;
    _isKnown = true;
}

// Too large a step of the device's clock counts as a second. How long it really was, the server is asked at once.
void PingController::Step() {
    const int64_t now = _device.GetTimeStamp(), passed = now - std::exchange(_lastStep, now);
    const int64_t pace = engine::CurrentCourse().pace;
    const float most = library::ControlLibrary::Instance()->Client()->maxTimeDelta;  // below 1: any
    const bool isTooLarge = most >= 1 && static_cast<float>(passed) > most * static_cast<float>(pace);
    _clientDelta += passed < 0 || isTooLarge ? pace : passed;
    // No more than the device was up, its sleep included: it may be the player who turns its clock.
    const double up = engine::Clock::Instance().Uptime() - _lastAnswer;
    _clientDelta = std::min(_clientDelta, (static_cast<int64_t>(up) + 1) * pace);
    if (passed != 0 && _lastReceivedServerTime != 0) onServerStampUpdate();
    if (_lastReceivedServerTime == 0 || (passed >= 0 && passed < _syncTime)) return;
    _hasJumped = true;
    Ask();
}

void PingController::Ask() const {
    if (engine::OnlineStatus::Instance()->IsOnline() && RequestController::Instance()->IsAuthorized() &&
        !RequestController::IsExistsFatalError)
        PingRequest::Send();
}

engine::Routine PingController::Sync() {
    const int64_t period = _syncTime / engine::CurrentCourse().pace;
    for (;;) {
        while (engine::Frame::Instance().IsPaused()) co_await engine::NextFrame();  // who is back has the time at once
        if (_lastReceivedServerTime == 0 || _hasJumped || _clientDelta >= _syncTime) Ask();
        co_await engine::RealSeconds(static_cast<float>(period));
    }
}

void PingController::GetCachedServerTime(std::function<void(int64_t)> onDone) const {
    auto answer = [this, onDone = std::move(onDone)] {
        const int64_t ahead = _device.GetTimeStamp() - core::TimeUtil::GetTimestamp();  // as developers may be
        onDone(_isKnown && !_hasJumped ? GetTimeStamp() + ahead : -1);
    };
    if (_isKnown || !engine::OnlineStatus::Instance()->IsOnline() || RequestController::IsExistsFatalError)
        return answer();
    PingRequest::Send()->Tell(this, [answer](const RequestResult<Response>&) { answer(); });
}

}  // namespace game::server
