#pragma once
#include <memory>
#include <optional>

#include "base/Life.h"
#include "core/process/ProcessOld.h"
#include "engine/Clock.h"
#include "engine/device/Http.h"
#include "game/server/AuthData.h"
#include "game/server/Request.h"
#include "game/server/RequestError.h"

namespace game::server {

// What a request ended with: an answer, or an error.
template <class T>
struct RequestResult {
    T data{};
    std::optional<RequestError> error;
    SystemData system;      // all zero after an error
    bool isFilled = false;  // the answer has brought `data`
    bool IsSuccess() const { return !error; }
    // The server itself says that it is done. It tells the time with each answer; one without comes from somebody on
    // the way: what it was to answer counts as not sent.
    bool HasAnswered() const { return IsSuccess() && system.time != 0; }
    bool IsRefusedWith(auto code) const { return error && error->Is(code); }
    // The server has said neither yes nor no, and may have done it all the same.
    bool IsUnheard() const { return !HasAnswered() && (!error || error->Type == "client"); }
    // An answer may say nothing, which isn't the same as "there is none".
    bool HasData() const { return IsSuccess() && isFilled; }
};

// What the server tells beside its answers. Each is raised before the result is handed out.
struct ServerEvents {
    Event<> OnHostChanged;         // another host, or another of its processes, looks after the player now
    Event<> OnRequiredParamError;  // the request lacks something; nothing but reports of errors is sent after it
    Event<> OnSessionError;        // the player goes on at another device
};

// Asks the server until it has answered: it may send the question on to another host.
class Exchange {
public:
    using OnDone = std::function<void(const ResponseData& answer, std::optional<RequestError> error)>;

    Exchange(BaseRequest request, AuthData& auth, const ServerEvents& events, bool debugFail);
    void Start(const std::string& info, OnDone onDone);
    void Abort();

    const BaseRequest request;

private:
    void Send();
    void Examine(const engine::HttpAnswer& answer);
    void FollowRedirect(const RedirectData& to);
    void MoveTo(const std::string& host, const std::string& pid);
    void Fail(const RequestError& error) { _onDone({}, error); }
    void FailWithoutAnswer(const RequestError& error);

    AuthData& _auth;
    const ServerEvents& _events;
    bool _debugFail;  // fails without asking the server
    const double _queuedAt = engine::Clock::Instance().RealTime();
    int _redirects = 0;
    std::string _firstHost, _firstPid;  // the host and process that were asked first, before any redirect
    std::string _info;
    OnDone _onDone;
    std::unique_ptr<engine::HttpCall> _call;
};

std::string DescribeRequest(int id, const std::string& method);
void LogRequestError(const std::string& info, const RequestError& error);
void CallInNextFrame(core::Action action);

// A request on its way. Whoever wants its result calls Handle, also later; the request runs without that, too.
template <class T>
class RequestSendProcess final : public core::ResAsyncProcessOld<RequestResult<T>> {
public:
    template <class... Args>
    explicit RequestSendProcess(Args&&... args) : _exchange(std::forward<Args>(args)...) {
        this->Type = "RequestSendProcess";
    }
    // The result goes to an owner, if that is still there by then. It always comes: a request that was refused ends
    // with an error in the next frame.
    template <class Owner, class F>
    void Tell(Owner* owner, F onResult) {
        std::function<void(const RequestResult<T>&)> tell = While(owner, std::move(onResult));
        if (!this->IsDestroyed()) return this->Handle(std::move(tell));
        CallInNextFrame([tell = std::move(tell), error = RequestError::Refused(GetInfo())] { tell({{}, error, {}}); });
    }
    std::string GetInfo() const override { return DescribeRequest(this->Id(), _exchange.request.Method()); }

private:
    void PerformExecute() override {
        _exchange.Start(GetInfo(), [this](const ResponseData& answer, std::optional<RequestError> error) {
            RequestResult<T> result{{}, std::move(error), {}};
            if (!result.error) result.error = Read(answer.response, result.data);
            result.isFilled = !result.error && !answer.response.IsNull();
            if (result.error)
                LogRequestError(GetInfo(), *result.error);
            else
                result.system = answer.system;
            this->OnExecuteDone(std::move(result));
        });
    }
    std::optional<RequestError> Read(const Json& response, T& data) const {
        try {
            if (!response.IsNull()) json::Read(response, data);
            return {};
        } catch (const JsonError& failure) {
            data = {};  // half a game would pass for a game
            return RequestError::Unreadable(GetInfo(), response.Write(), failure.what());
        }
    }
    void PerformAbort() override { _exchange.Abort(); }

    Exchange _exchange;
};

template <class T>
using Sent = std::shared_ptr<RequestSendProcess<T>>;

}  // namespace game::server
