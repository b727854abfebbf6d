/*
 * Builds the calls that open a session with the server, check it and report to it. Each `Send`
 * names a server method, adds its arguments as text and returns a `Sent` of the answer's type.
 * Where an argument depends on a condition, goes in by another way or a flag has to be set, the
 * request is put together step by step and moved into the `RequestController`; a fixed list of
 * arguments goes through `SendRequest`.
 */
#include "game/server/requests/Connection.h"

#include "base/Text.h"
#include "core/log/Debug.h"

namespace game::server {

Sent<InitConnectionResponse> InitConnectionRequest::Send(const std::string& initLibver,
                                                         const std::vector<std::string>& needLibvers, int sessionId) {
    const AuthData& auth = RequestController::Instance()->GetAuthData();
    Request<InitConnectionResponse> request(method);
    // Exactly one of the two goes out: without a stored platform id the server is asked to
    // register a player, otherwise the id says who is calling.
    if (auth.platformId.empty())
        request.AddArgument("register", "true");
    else
        request.AddArgument("viewer_id", auth.platformId);
    if (!auth.platformName.empty()) request.AddArgument("overridePlatform", auth.platformName);
    request.AddArgument("language", auth.locale);
    request.AddArgument("initLibrary", initLibver);
    // The JSON array is written by hand: the separator closes one string and opens the next, so
    // "a" and "b" become ["a","b"].
    request.AddArgument("libraryList", "[\"" + text::Join(needLibvers, "\",\"") + "\"]");
    request.AddArgument("sessionId", std::to_string(sessionId));
    return RequestController::Instance()->Send(std::move(request));
}

Sent<Response> PingRequest::Send() { return RequestController::Instance()->Send(Request<Response>(method)); }

Sent<TestSigResponse> TestSigRequest::Send() {
    // The inner quotes belong to the value, which is itself a JSON string.
    return SendRequest<TestSigResponse>("testSig", {{"id", "0"}, {"isDone", "false"}, {"value", R"("Hello!")"}});
}

Sent<Response> LogRequest::Send(const std::string& index, const std::string& type, const std::string& doc) {
    Request<Response> request("log");
    request.AddArgument("index", index);
    request.AddArgument("type", type);
    request.AddArgument("doc", doc);
    // An error report has to get out even after the fatal error that it may be about.
    request.CanSendOnFatalError = true;
    return RequestController::Instance()->Send(std::move(request));
}

Sent<Response> StatRequest::Send(const std::string& logData, bool isSafe, int sessionId) {
    Request<Response> request("stat.send");
    request.AddArgument("sessionId", std::to_string(sessionId));
    request.AddArgument("safe", Text(isSafe));
    request.AddArgument("test", Text(core::Debug::isDebugBuild));
    request.AddWWWArgument("message", logData);
    return RequestController::Instance()->Send(std::move(request));
}

Sent<AbStartV2Response> AbStartRequest::Send(const std::vector<int>& ab, const std::string& mainLibrary,
                                             int sessionId) {
    return SendRequest<AbStartV2Response>(
        "ab.startV2", {{"fitAb", ToJson(ab)}, {"version", mainLibrary}, {"sessionId", Text(sessionId)}});
}

}  // namespace game::server
