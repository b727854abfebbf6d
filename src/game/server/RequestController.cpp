/*
 * Runs requests strictly one at a time. Push queues a process and starts it only if none is under
 * way; the end of each starts the next, until the queue is empty.
 */
#include "game/server/RequestController.h"

#include "base/Log.h"

namespace game::server {

RequestController::RequestController(AuthData authData) : _authData(std::move(authData)) {}
// Others may still hold the request that is on its way.
RequestController::~RequestController() {
    if (_current) _current->Abort();
}

bool RequestController::IsRefused(const BaseRequest& request) const {
    if (!IsExistsFatalError || request.CanSendOnFatalError) return false;
    logs::Warning("Request={} aborted by fatal error with code {}", request.Method(),
                  RequestErrorCode::REQUIRED_PARAM_ERROR_CODE);
    return true;
}

// ---- One after the other

void RequestController::Push(const Process& process) {
    _queue.push_back(process);
    if (!_current) TrySendNextRequest();
}

void RequestController::TrySendNextRequest() {
    if (_queue.empty()) return;
    _current = _queue.front();
    _queue.pop_front();
    // The handler is attached before Execute, so even a request that ends at once frees its place.
    // _current is emptied first, since Push takes it as the sign that something is running.
    _current->Handle(While(this, [this] {
        _current.reset();
        TrySendNextRequest();
    }));
    _current->Execute();
}

// ---- Plain files

std::string RequestController::GetFullStaticUrl(const std::string& partialUrl) {
    // A reference: the fallback is written into _authData and stays there for later calls.
    std::string& url = _authData.staticUrl;
    if (url.empty()) url = _staticUrl;
    if (url.empty()) return {};
    return (url.starts_with("https://") ? "" : "https://") + url + partialUrl;
}

}  // namespace game::server
