#pragma once
#include <deque>
#include <set>

#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/server/AuthData.h"
#include "game/server/RequestSendProcess.h"

namespace game::server {

// The way to the game server. Requests go one by one, in their order; nothing is tried again by itself.
class RequestController : public ServerEvents {
public:
    Life life;
    static RequestController* Instance() { return InstanceOf<RequestController>::Current(); }
    explicit RequestController(AuthData authData);
    virtual ~RequestController();

    // After a fatal error a request is refused: only who waits by `Tell` hears of it, as of an error.
    template <class T>
    Sent<T> Send(Request<T> request);

    Event<const SystemData&> OnSystemGet;           // with each answer, before whoever has asked gets it
    static inline bool IsExistsFatalError = false;  // until the program ends

    AuthData& GetAuthData() { return _authData; }
    virtual bool IsAuthorized() const { return true; }
    // The full address of a plain file; empty if no host is known for them.
    std::string GetFullStaticUrl(const std::string& partialUrl = {});
    // The host of plain files, as long as the server names none.
    void SetStaticUrl(std::string url) { _staticUrl = std::move(url); }

    // For developers: methods that fail without being asked, until the program ends.
    static inline bool UseDebugFail = false;
    static inline std::set<std::string> RequestsToFail;

protected:
    // Calls back when the request may go.
    virtual void PerformSend(const BaseRequest&, core::Action onDone) { onDone(); }

    AuthData _authData;

private:
    using Process = std::shared_ptr<core::AbstractProcessOld>;
    bool IsRefused(const BaseRequest& request) const;
    void Push(const Process& process);
    void TrySendNextRequest();

    InstanceOf<RequestController> _instance{this};
    std::string _staticUrl;
    std::deque<Process> _queue;
    Process _current;
};

template <class T>
Sent<T> RequestController::Send(Request<T> request) {
    const bool debugFail = UseDebugFail && RequestsToFail.contains(request.Method());
    auto process = std::make_shared<RequestSendProcess<T>>(request, _authData, *this, debugFail);
    process->Handle([this](const RequestResult<T>& result) { OnSystemGet(result.system); });
    if (IsRefused(request))
        process->Abort();
    else
        PerformSend(request, While(this, [this, process] { Push(process); }));
    return process;
}

// Sends a request that is no more than a method and its arguments, in their order.
template <class T>
Sent<T> SendRequest(const std::string& method, const BaseRequest::Values& arguments = {}) {
    Request<T> request(method);
    for (auto& [key, value] : arguments) request.AddArgument(key, value);
    return RequestController::Instance()->Send(std::move(request));
}

}  // namespace game::server
