#pragma once
#include <string>

namespace game::server {

struct RequestError;

// Hears of the addresses, redirects, failures and aborts of requests, which it knows by "id: 3 method: ping"; nobody
// calls its other functions. Each event has a running number; only failures are written down. The one that was made
// last hears all.
class RequestLogger {
public:
    RequestLogger();
    virtual ~RequestLogger();
    RequestLogger(const RequestLogger&) = delete;
    static RequestLogger& Instance();  // the logger in use; a plain one if nobody has made another

    int GetRequestNumber() const { return _requestCounter; }
    virtual void LogRequestAdded(const std::string&) { ++_requestCounter; }
    virtual void LogRequestQueued(const std::string&) { ++_requestCounter; }
    virtual void LogRequestUnqueued(const std::string&) { ++_requestCounter; }
    virtual void LogRequestSended(const std::string&) { ++_requestCounter; }
    virtual void LogRedirectReceived(const std::string&, const std::string& /*to*/) { ++_requestCounter; }
    virtual void LogRequestDone(const std::string&) { ++_requestCounter; }
    virtual void LogRequestError(const std::string& process, const RequestError& error);
    virtual void LogRequestAborted(const std::string&) { ++_requestCounter; }
    void LogRequestUrl(const std::string& /*url*/) { ++_requestCounter; }

private:
    static inline int _requestCounter = 0;
    static inline RequestLogger* _instance = nullptr;
};

// Says nothing.
class SilentRequestLogger final : public RequestLogger {
public:
    void LogRequestAdded(const std::string&) override {}
    void LogRequestQueued(const std::string&) override {}
    void LogRequestUnqueued(const std::string&) override {}
    void LogRequestSended(const std::string&) override {}
    void LogRedirectReceived(const std::string&, const std::string&) override {}
    void LogRequestDone(const std::string&) override {}
    void LogRequestError(const std::string&, const RequestError&) override {}
    void LogRequestAborted(const std::string&) override {}
};

// Doesn't count the way through the queue.
class ReleaseRequestLogger final : public RequestLogger {
public:
    void LogRequestQueued(const std::string&) override {}
    void LogRequestUnqueued(const std::string&) override {}
    void LogRequestSended(const std::string&) override {}
};

}  // namespace game::server
