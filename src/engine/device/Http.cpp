#include "engine/device/Http.h"

#include <curl/curl.h>
#include <fmt/core.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <sys/socket.h>

#include <chrono>
#include <fstream>
#include <optional>
#include <utility>

#include "base/Text.h"
#include "engine/Guard.h"
#include "engine/device/Gzip.h"

namespace engine {

// Kept by the hub and by every call, because calls may outlive it.
struct Http::Multi {
    using Clock = std::chrono::steady_clock;

    explicit Multi(const std::filesystem::path& trustedFile) : trusted(trustedFile) {
        curl_multi_setopt(handle, CURLMOPT_MAX_HOST_CONNECTIONS, 4L);
    }
    ~Multi() { curl_multi_cleanup(handle); }
    Multi(const Multi&) = delete;

    CURLM* handle = curl_multi_init();
    std::string trusted;
    std::optional<Clock::time_point> lastFailure;
};

namespace {

std::string EncodeForm(const HttpRequest& request) {
    constexpr std::string_view kept = "-._~";
    std::string body;
    for (auto& [name, value] : request.form) {
        if (!body.empty()) body += '&';
        body += text::PercentEncoded(name, kept) + '=' + text::PercentEncoded(value, kept);
    }
    return body;
}

// The system's certificates stay; this one comes to them.
CURLcode TrustCertificate(CURL*, void* context, void* file) {
    X509_STORE* store = SSL_CTX_get_cert_store(static_cast<SSL_CTX*>(context));
    return X509_STORE_load_file(store, static_cast<const char*>(file)) ? CURLE_OK : CURLE_SSL_CACERT_BADFILE;
}

}  // namespace

class Http::Call final : public HttpCall {
public:
    Call(std::shared_ptr<Multi> multi, const HttpRequest& request, std::function<void(HttpAnswer)> onDone)
        : _multi(std::move(multi)), _left(request.limit), _file(request.file), _onDone(std::move(onDone)) {
        if (!_file.empty()) _written.open(PartFile(), std::ios::binary);
        SetUp(request);
        curl_multi_add_handle(_multi->handle, _curl);
    }
    ~Call() override {
        curl_multi_remove_handle(_multi->handle, _curl);
        curl_easy_cleanup(_curl);
        curl_slist_free_all(_headers);
        curl_mime_free(_parts);
        if (!_file.empty()) DropPartFile();
    }

    float Progress() const override {
        curl_off_t size = 0, total = 0;
        curl_easy_getinfo(_curl, CURLINFO_SIZE_DOWNLOAD_T, &size);
        curl_easy_getinfo(_curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
        return total > 0 ? static_cast<float>(size) / static_cast<float>(total) : 0;
    }

    // The callback may drop this call, so nothing follows it.
    void Finish(CURLcode result) {
        HttpAnswer answer;
        long status = 0;
        curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
        if (result != CURLE_OK) {
            answer.error = *_error ? _error : curl_easy_strerror(result);
        } else {
            WatchKeptConnection();
            answer.status = static_cast<int>(status);
            answer.body = std::move(_body);
            answer.outcome = status < 400 ? HttpAnswer::Outcome::Success : HttpAnswer::Outcome::ErrorStatus;
            if (status >= 400) answer.error = fmt::format("HTTP status {}", status);
        }
        if (answer.outcome != HttpAnswer::Outcome::Success) _multi->lastFailure = Multi::Clock::now();
        if (!_file.empty() && answer.outcome == HttpAnswer::Outcome::Success) KeepPartFile(answer);
        if (auto onDone = std::exchange(_onDone, {})) onDone(std::move(answer));
    }

private:
    // Routers forget quiet connections, and a device may get another address: nobody is told, and what is sent
    // vanishes. A connection that has served a request and then doesn't get through ends while there is time for a new
    // one, which curl makes by itself.
    void WatchKeptConnection() {
        constexpr unsigned Unconfirmed = 4000;  // ms
        curl_socket_t connection = CURL_SOCKET_BAD;
        curl_easy_getinfo(_curl, CURLINFO_ACTIVESOCKET, &connection);
        if (connection != CURL_SOCKET_BAD)
            setsockopt(connection, IPPROTO_TCP, TCP_USER_TIMEOUT, &Unconfirmed, sizeof Unconfirmed);
    }

    // Called before the request goes out. Should curl have to send it again, the other kept connections may be
    // forgotten, too.
    static int AvoidKeptConnections(Call* call, char*, char*, int, int) {
        curl_easy_setopt(call->_curl, CURLOPT_FRESH_CONNECT, 1L);
        return CURL_PREREQFUNC_OK;
    }

    // A name is looked up once, as the question may get lost, too; and anew after a failure, or an error: the server
    // may have moved, and its old machine say so.
    long LongestKnownName() const {
        constexpr long Day = 24 * 60 * 60;  // not -1, "for ever": curl 8.14 keeps nothing then
        if (!_multi->lastFailure) return Day;
        return static_cast<long>(
            duration_cast<std::chrono::seconds>(Multi::Clock::now() - *_multi->lastFailure).count());
    }

    // Called with each header of an answer. The old machine may keep the connection by which it says so.
    static size_t LeaveAfterError(const char*, size_t, size_t count, Call* call) {
        long status = 0;
        curl_easy_getinfo(call->_curl, CURLINFO_RESPONSE_CODE, &status);
        if (status >= 400) curl_easy_setopt(call->_curl, CURLOPT_FORBID_REUSE, 1L);
        return count;
    }

    void SetUp(const HttpRequest& request) {
        auto set = [this](CURLoption option, auto value) { curl_easy_setopt(_curl, option, value); };
        set(CURLOPT_PRIVATE, this);
        set(CURLOPT_URL, request.url.c_str());
        // An office's proxy leads out of this machine, never to a server on it.
        if (request.url.find("://127.0.0.1:") != std::string::npos) set(CURLOPT_PROXY, "");
        set(CURLOPT_ERRORBUFFER, _error);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // an abort doesn't wait for a slow look-up of the host's name
        set(CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);  // by HTTP/2 a request is lost where its kept connection ends
        set(CURLOPT_TCP_KEEPALIVE, 1L);
        set(CURLOPT_TCP_KEEPIDLE, 20L);  // seconds: routers forget a connection that is quiet for half a minute
        set(CURLOPT_TCP_KEEPINTVL, 10L);
        set(CURLOPT_PREREQFUNCTION, &Call::AvoidKeptConnections);
        set(CURLOPT_PREREQDATA, this);
        set(CURLOPT_DNS_CACHE_TIMEOUT, LongestKnownName());
        set(CURLOPT_HEADERFUNCTION, &Call::LeaveAfterError);
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_CONNECTTIMEOUT, 20L);  // seconds: half of it for the first of several addresses, which may be dead
        set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
        if (request.silence > 0) {
            set(CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes in a second
            set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(request.silence));
        }
        set(CURLOPT_FOLLOWLOCATION,
            request.post || !request.redirects ? 0L : 1L);  // what is posted is for that host alone
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        // What was sent in secret isn't sent again in the clear.
        set(CURLOPT_REDIR_PROTOCOLS_STR, request.url.starts_with("https:") ? "https" : "http,https");
        set(CURLOPT_WRITEFUNCTION, &Call::Write);
        set(CURLOPT_WRITEDATA, this);
        // The system's certificates are there as a file and as a folder. With the folder curl would read them all anew
        // for each connection, 20 ms in one frame.
        set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
        if (!_multi->trusted.empty()) {
            set(CURLOPT_SSL_CTX_FUNCTION, &TrustCertificate);
            set(CURLOPT_SSL_CTX_DATA, _multi->trusted.data());
        }
        // An empty "Expect", or curl waits for the server's leave before it sends a large form.
        _headers = curl_slist_append(_headers, "Expect:");
        // Who packs while he sends can't say how much will come, and a long download is watched.
        if (request.silence == 0) _headers = curl_slist_append(_headers, "Accept-Encoding: gzip");
        set(CURLOPT_HTTPHEADER, _headers);
        if (!request.files.empty()) {
            set(CURLOPT_MIMEPOST, MakeParts(request));
        } else if (request.post || !request.form.empty()) {
            const std::string body = EncodeForm(request);
            set(CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
            set(CURLOPT_COPYPOSTFIELDS, body.c_str());
        }
    }

    curl_mime* MakeParts(const HttpRequest& request) {
        _parts = curl_mime_init(_curl);
        auto add = [this](const std::string& field, const std::string& contents) {
            curl_mimepart* part = curl_mime_addpart(_parts);
            curl_mime_name(part, field.c_str());
            curl_mime_data(part, contents.data(), contents.size());
            return part;
        };
        for (auto& [field, value] : request.form) add(field, value);
        for (const HttpFile& file : request.files) {
            curl_mimepart* part = add(file.field, file.contents);
            curl_mime_filename(part, file.name.c_str());
            curl_mime_type(part, file.mimeType.c_str());
        }
        return _parts;
    }

    static size_t Write(const char* bytes, size_t, size_t count, Call* call) {
        const std::string_view piece(bytes, count);
        if (!std::exchange(call->_hasBegun, true) && call->IsPacked(piece)) call->_packed.emplace();
        const auto take = [call](std::string_view part) { return call->Take(part); };
        return (call->_packed ? call->_packed->Unpack(piece, take) : take(piece)) ? count : 0;
    }
    // Curl would give up where a host names what is no coding, as "utf-8" or "aws-chunked". Others say "gzip" of each
    // file.
    bool IsPacked(std::string_view begin) const {
        curl_header* coding = nullptr;
        for (size_t i = 0; curl_easy_header(_curl, "Content-Encoding", i, CURLH_HEADER, -1, &coding) == CURLHE_OK; ++i)
            if (std::string_view(coding->value).find("gzip") != std::string_view::npos)
                return begin.starts_with('\x1f');
        return false;
    }
    bool Take(std::string_view bytes) {
        if (bytes.size() > _left) return false;
        _left -= bytes.size();
        if (!_file.empty()) return !!_written.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        _body += bytes;
        return true;
    }
    std::filesystem::path PartFile() const { return _file.native() + ".part"; }
    void DropPartFile() const {
        std::error_code none;
        std::filesystem::remove(PartFile(), none);
    }
    void KeepPartFile(HttpAnswer& answer) {
        std::error_code failure;
        _written.close();
        if (_written) std::filesystem::rename(PartFile(), _file, failure);
        if (_written && !failure) return;
        answer.outcome = HttpAnswer::Outcome::NetworkFailure;
        answer.error = fmt::format("can't write {}", _file.string());
    }

    std::shared_ptr<Multi> _multi;
    CURL* _curl = curl_easy_init();
    curl_slist* _headers = nullptr;
    curl_mime* _parts = nullptr;
    char _error[CURL_ERROR_SIZE] = "";
    std::string _body;
    size_t _left;  // bytes that may still come
    bool _hasBegun = false;
    std::optional<GzipStream> _packed;  // what unpacks the body, if it comes packed
    std::filesystem::path _file;
    std::ofstream _written;
    std::function<void(HttpAnswer)> _onDone;
};

Http::Http(const std::filesystem::path& trusted) : _multi(std::make_shared<Multi>(trusted)) {}
Http::~Http() = default;

std::unique_ptr<HttpCall> Http::Send(const HttpRequest& request, std::function<void(HttpAnswer)> onDone) {
    return std::make_unique<Call>(_multi, request, std::move(onDone));
}

std::vector<HttpAnswer> Http::SendAndWait(const std::vector<HttpRequest>& requests, size_t atOnce) const {
    constexpr int Pause = 25;  // ms, at most
    const auto own = std::make_shared<Multi>(_multi->trusted);
    std::vector<HttpAnswer> answers(requests.size(), {.error = "given up after another one's failure"});
    std::vector<std::unique_ptr<HttpCall>> calls(requests.size());
    size_t begun = 0, ended = 0;
    bool hasFailed = false;
    while (ended < requests.size() && !hasFailed) {
        for (; begun < requests.size() && begun - ended < atOnce; ++begun)
            calls[begun] = std::make_unique<Call>(own, requests[begun], [&, i = begun](HttpAnswer answer) {
                ++ended;
                hasFailed |= answer.outcome != HttpAnswer::Outcome::Success;
                answers[i] = std::move(answer);
            });
        curl_multi_poll(own->handle, nullptr, 0, Pause, nullptr);
        Perform(own);
    }
    return answers;
}

void Http::Poll() { Perform(_multi); }

// A callback may end the hub: what it runs on stays until then.
void Http::Perform(std::shared_ptr<Multi> multi) {
    int running = 0, waiting = 0;
    curl_multi_perform(multi->handle, &running);
    while (CURLMsg* message = curl_multi_info_read(multi->handle, &waiting)) {
        Call* call = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &call);
        Guarded([&] { call->Finish(message->data.result); });
    }
}

}  // namespace engine
