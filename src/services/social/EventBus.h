#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>

namespace services::platform {

// Reads the answers of a platform's own program: a code, "#", and what it says.
class ResponseHandler {
public:
    explicit ResponseHandler(std::string requestKey) : _requestKey(std::move(requestKey)) {}
    virtual ~ResponseHandler() = default;

    void Parse(const std::string& result);  // reads an answer; one without "#" is all code
    bool Valid() const { return _valid; }
    bool IsEmpty() const { return _isEmpty; }  // whether no answer has said anything yet
    const std::string& Code() const { return _code; }
    const std::string& Content() const { return _content; }

    virtual std::string SuccessCode() const = 0;
    virtual std::string ErrorCode() const = 0;
    virtual std::string NullCode() const = 0;
    virtual std::string CancelCode() const = 0;

private:
    const std::string _requestKey;
    bool _valid = false, _isEmpty = true;
    std::string _code, _content;
};

struct OkResponseHandler final : ResponseHandler {
    using ResponseHandler::ResponseHandler;
    std::string SuccessCode() const override { return "OKSDK_success"; }
    std::string ErrorCode() const override { return "OKSDK_error"; }
    std::string NullCode() const override { return "OKSDK_null"; }
    std::string CancelCode() const override { return "OKSDK_cancel"; }
};

// A call to that program, which answers by key.
class Request {
public:
    explicit Request(std::unique_ptr<ResponseHandler> handler) : _responseHandler(std::move(handler)) {}
    virtual ~Request() = default;

    virtual std::string Key() const = 0;
    void Send() { PerformSend(); }
    void CheckListener(const std::string& result);  // called with the platform's answer to this request
    void Dispose();                                 // ends the request: it no longer wants an answer
    const ResponseHandler& Response() const { return *_responseHandler; }

protected:
    virtual void PerformCheckListener() = 0;
    virtual void PerformSend() = 0;
    virtual void PerformDispose() {}

private:
    std::unique_ptr<ResponseHandler> _responseHandler;
    bool _disposed = false;
};

// Sends requests, of each key one at a time. Nothing uses it yet.
class EventBus {
public:
    static EventBus& Instance();      // the shared one, made when it is first wanted
    static void DisposeOfInstance();  // ends the shared one, with all its requests

    ~EventBus();
    // With `forced` the request takes the place of those with its key.
    void Add(std::shared_ptr<Request> request, bool forced = false);
    // Hands the program's answer to the request with that key.
    void CheckListener(const std::string& requestKey, const std::string& result);

private:
    void TryRunNext(const std::string& requestKey);

    // Requests by their keys; the first one of each is on its way.
    std::map<std::string, std::deque<std::shared_ptr<Request>>> _requests;
};

// What that platform's store tells of a purchase.
struct OkErrorPurchase {
    std::string Error;
};
struct OkPendingPurchase {
    int BankId = 0;
};
struct OkSuccessPurchase {
    std::string Data, TransactionId;
};

}  // namespace services::platform
