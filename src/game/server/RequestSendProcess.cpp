/*
 * Sends a request, again after each redirect, until there is an answer or an error for the
 * callback given to Start. Replies come to Examine, which counts network failures, parses the body
 * and chooses between redirect, success and error. Host, process and failure count live in the
 * AuthData that exchanges share, so what one of them learns holds for the next.
 */
#include "game/server/RequestSendProcess.h"

#include <fmt/core.h>

#include <tuple>

#include "core/Juggler.h"
#include "game/server/RequestController.h"
#include "game/server/RequestLogger.h"
#include "game/server/RequestUrlBuilder.h"

namespace game::server {

static constexpr float REQUEST_TIMEOUT = 10;  // seconds
static constexpr float LONGEST_WAIT = 8;      // of those behind others that get no answer
static constexpr int MaxRedirects = 20;       // two hosts may send it to each other
static constexpr size_t LargestAnswer = 16u << 20;

std::string DescribeRequest(int id, const std::string& method) { return fmt::format("id: {} method: {}", id, method); }

void LogRequestError(const std::string& info, const RequestError& error) {
    RequestLogger::Instance().LogRequestError(info, error);
}

void CallInNextFrame(core::Action action) { core::Juggler::Invoke(0, std::move(action)); }

Exchange::Exchange(BaseRequest request, AuthData& auth, const ServerEvents& events, bool debugFail)
    : request(std::move(request)), _auth(auth), _events(events), _debugFail(debugFail) {}

void Exchange::Start(const std::string& info, OnDone onDone) {
    _info = info;
    // Stored before the checks below: each of them may end in Fail, which calls it at once, still
    // inside Start.
    _onDone = std::move(onDone);
    if (_debugFail) return Fail(RequestError::DebugFail(_info));
    if (_auth.apiUrl.empty()) return Fail(RequestError::Network(_info, "no server is set"));
    // Requests go one by one: on a network that only looks like one the last would wait for minutes.
    if (_auth.unanswered >= 2 && engine::Clock::Instance().RealTime() - _queuedAt >= LONGEST_WAIT)
        return Fail(RequestError::Network(_info, "those before it have got no answer"));
    Send();
}

void Exchange::Abort() {
    RequestLogger::Instance().LogRequestAborted(_info);
    // Dropping the handle ends the call. _onDone isn't run, so an abort brings no result through
    // it.
    _call.reset();
}

void Exchange::Send() {
    // Built anew for each hop, since the host and process in _auth go into it and a redirect may
    // have changed them.
    const std::string url = RequestUrlBuilder::BuildURL(_auth, request);
    RequestLogger::Instance().LogRequestUrl(url);
    // The callback uses this exchange, which therefore holds the handle itself: the call can't
    // outlast it.
    _call = engine::Http::Instance()->Send({.url = url,
                                            .form = request.WwwFormData(),
                                            .files = request.BinaryData(),
                                            .post = true,
                                            .timeout = REQUEST_TIMEOUT,
                                            .limit = LargestAnswer},
                                           [this](const engine::HttpAnswer& answer) { Examine(answer); });
}

// The response is moved out of what was parsed: it may be large.
ResponseData ResponseData::Parse(std::string_view answer) {
    Json all = Json::Parse(answer);
    ResponseData data;
    // Reads error, redirect and system; response isn't among the FIELDS and is taken over below.
    json::Read(all, data);
    for (auto& [key, value] : std::get<Json::Record>(all.value))
        if (key == "response") data.response = std::move(value);
    // Seconds would be a day in January 1970.
    if (uint64_t& time = data.system.time; time >= 1'000'000'000 && time < 10'000'000'000) {
        logs::Error("The server's time is in seconds, not in milliseconds: it isn't taken");
        // With 0, HasAnswered says no, even for an answer without an error. 1'700'000'000 is
        // dropped this way, while 1'700'000'000'000 is kept.
        time = 0;
    }
    return data;
}

void Exchange::Examine(const engine::HttpAnswer& answer) {
    using Outcome = engine::HttpAnswer::Outcome;
    // Counts network failures in a row, over all exchanges with this _auth. An error status sets
    // it back to 0 too, as something did reply. From 2 on, Start gives up requests that have been
    // queued for 8 seconds or longer.
    _auth.unanswered = answer.outcome == Outcome::NetworkFailure ? _auth.unanswered + 1 : 0;
    if (answer.outcome == Outcome::NetworkFailure) return FailWithoutAnswer(RequestError::Network(_info, answer.error));
    if (answer.outcome == Outcome::ErrorStatus) return FailWithoutAnswer(RequestError::Http(_info, answer.error));
    ResponseData data;
    try {
        data = ResponseData::Parse(answer.body);
    } catch (const JsonError& failure) {
        return FailWithoutAnswer(RequestError::Unreadable(_info, answer.body, failure.what()));
    }
    // A redirect goes before anything else in the same answer: its error or response isn't looked
    // at.
    if (data.redirect.IsThere()) return FollowRedirect(data.redirect);
    if (!data.error.IsThere()) return _onDone(data, {});
    if (data.error.code == RequestErrorCode::REQUIRED_PARAM_ERROR_CODE) {
        // Set before the event is raised, so its handlers already find the flag.
        RequestController::IsExistsFatalError = true;
        _events.OnRequiredParamError();
    }
    if (data.error.code == RequestErrorCode::SESSION_ERROR_CODE) _events.OnSessionError();
    // Not FailWithoutAnswer: the server has replied, if only with an error, so a host reached by
    // redirect is kept.
    Fail(RequestError::OfServer(data.error));
}

// To another process, and to another host if one is named.
void Exchange::FollowRedirect(const RedirectData& to) {
    // Remembered on the first hop only: after A to B to C, a failure leads back to A and not to B.
    if (_redirects == 0) std::tie(_firstHost, _firstPid) = std::tie(_auth.apiUrl, _auth.pid);
    // Redirects 1 to 20 are followed; the 21st ends the request.
    if (++_redirects > MaxRedirects) return FailWithoutAnswer(RequestError::Network(_info, "too many redirects"));
    RequestLogger::Instance().LogRedirectReceived(_info, to.pid);
    // An empty host means the present one. An empty pid is taken as it is, and the next address
    // then has no process in it.
    MoveTo(to.host.empty() ? _auth.apiUrl : to.host, to.pid);
    Send();
}

void Exchange::MoveTo(const std::string& host, const std::string& pid) {
    if (_auth.apiUrl == host && _auth.pid == pid) return;
    std::tie(_auth.apiUrl, _auth.pid) = std::tie(host, pid);
    _events.OnHostChanged();
}

// A redirect that has led nowhere is taken back, or no later request would find the server.
void Exchange::FailWithoutAnswer(const RequestError& error) {
    // If the redirect had changed anything, this raises OnHostChanged once more, so listeners hear
    // of the way back too.
    if (_redirects > 0) MoveTo(_firstHost, _firstPid);
    Fail(error);
}

}  // namespace game::server
