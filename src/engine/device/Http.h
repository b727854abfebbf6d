#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/device/Later.h"

namespace engine {

// A file in a web form, or bytes that stand for one.
struct HttpFile {
    std::string field, contents, name, mimeType;
};

struct HttpRequest {
    std::string url;
    std::vector<std::pair<std::string, std::string>> form = {};  // fields that are sent as a web form
    std::vector<HttpFile> files = {};                            // files that the form has, too
    bool post = false;                // whether the request is a POST; one with a form always is
    std::filesystem::path file = {};  // a file that takes the answer's body in place of HttpAnswer::body
    float timeout = 10;               // seconds, for the whole exchange
    float silence = 0;        // seconds without a byte after which the exchange ends; 0: it may be silent for any time
    bool redirects = true;    // redirects are followed, unless something is posted
    size_t limit = SIZE_MAX;  // how many bytes a body may have; with more the request fails
};

struct HttpAnswer {
    enum class Outcome { Success, ErrorStatus, NetworkFailure };
    Outcome outcome = Outcome::NetworkFailure;
    int status = 0;     // the status of HTTP; 0 if the server hasn't answered
    std::string body;   // the body, also with the status of an error
    std::string error;  // what has gone wrong; empty on success
};

// A request under way. Dropping it aborts it: its callback is never called then.
class HttpCall {
public:
    virtual ~HttpCall() = default;
    virtual float Progress() const = 0;  // the part of the download that has come, 0 to 1; 0 while its size isn't known
};

// Requests that never hold up a frame: they move on, and call back, when devices are polled.
class Http {
public:
    // The file holds a certificate to trust beside those of the system.
    explicit Http(const std::filesystem::path& trusted = {});
    ~Http();
    static Http* Instance() { return InstanceOf<Http>::Current(); }

    [[nodiscard]] std::unique_ptr<HttpCall> Send(const HttpRequest& request, std::function<void(HttpAnswer)> onDone);

    // For the few who can't go on without: sends them, so many at once, and comes back when all have ended or one has
    // failed. Nothing else in the game moves on meanwhile. The answers stand in their order.
    std::vector<HttpAnswer> SendAndWait(const std::vector<HttpRequest>& requests, size_t atOnce = 1) const;

private:
    void Poll();
    class Call;
    struct Multi;
    static void Perform(std::shared_ptr<Multi> multi);
    InstanceOf<Http> _instance{this};
    std::shared_ptr<Multi> _multi;
    Subscription _polling = OnPollDevices().Add([this] { Poll(); });
};

}  // namespace engine
