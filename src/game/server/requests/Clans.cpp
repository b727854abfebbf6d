/*
 * Turns each clan action into one request: a method name with its arguments written as text. Most
 * go out through SendRequest; making a clan and changing its settings fill a Request with the help
 * of AddSettings first. Each returns the process that will bring the result. Values go out as they
 * were given, so a refusal shows only in that result.
 */
#include "game/server/requests/Clans.h"

#include "base/Text.h"
#include "game/shared/PlayerFacts.h"

namespace game::server {

// The stored name keeps its emoji; each call makes a new string without them.
std::string ClanGetCurrentResponse::Member::MemberName() const { return text::WithoutEmoji(name); }

// ---- Finding one

Sent<ClanGetCurrentResponse> ClanGetCurrentRequest::Send() {
    return SendRequest<ClanGetCurrentResponse>("clan.getMyClan");
}

Sent<ClanGetCurrentResponse> ClanFindByIDRequest::Send(int clanId) {
    return SendRequest<ClanGetCurrentResponse>("clan.getClanById", {{"id", Text(clanId)}});
}

Sent<ClanFindResponse> ClanFindRequest::Send(const std::string& title, int membersMax, int count) {
    // The language is the device's and onlyPublic is fixed to false, so callers can choose
    // neither.
    return SendRequest<ClanFindResponse>("clan.search", {{"language", shared::DeviceSettings::Instance()->Locale()},
                                                         {"count", Text(count)},
                                                         {"membersMax", Text(membersMax)},
                                                         {"title", title},
                                                         {"onlyPublic", Text(false)}});
}

Sent<ClanFindResponse> ClanGetRelevantsRequest::Send() {
    // The same method as in ClanGetTopRequest, but without country and count: how many clans come
    // back is left to the server.
    return SendRequest<ClanFindResponse>("clan.getClanTop", {{"local", Text(true)}});
}

Sent<ClanFindResponse> ClanGetTopRequest::Send(bool local, int count) {
    // The country is sent empty here, whereas AddSettings leaves an empty one out.
    return SendRequest<ClanFindResponse>("clan.getClanTop",
                                         {{"local", Text(local)}, {"country", ""}, {"count", Text(count)}});
}

// ---- Making and leading one

static void AddSettings(BaseRequest& request, const ClanChangeSettingsRequest::RequestData& data) {
    // Shared by making and changing a clan, so a setting added here goes out with both. All but
    // the country are sent each time, even when empty or zero: whoever changes one setting has to
    // fill in the others as well.
    request.AddArgument("description", data.description);
    request.AddArgument("icon", Text(data.icon));
    request.AddArgument("minLevel", Text(data.minLevel));
    request.AddArgument("language", data.language);
    request.AddArgument("private", Text(data.private_));
    if (!data.country.empty()) request.AddArgument("country", data.country);
}

Sent<ClanChangeResponse> ClanChangeSettingsRequest::Send(const RequestData& data) {
    Request<ClanChangeResponse> request("clan.changeClanSettings");
    // No title goes out here; ClanCreateRequest adds one before the same settings.
    AddSettings(request, data);
    return RequestController::Instance()->Send(std::move(request));
}

Sent<ClanGetCurrentResponse> ClanCreateRequest::Send(const RequestData& data) {
    Request<ClanGetCurrentResponse> request("clan.create");
    request.AddArgument("title", data.title);
    AddSettings(request, data);
    return RequestController::Instance()->Send(std::move(request));
}

Sent<ClanGetCurrentResponse> ClanChangePlayerRankRequest::Send(int playerId, int rank) {
    // The player is called uid here and in the kick, but userId in clan.join.accept,
    // clan.join.reject and ClanHelpSendRequest. The names belong to the methods and can't be
    // swapped.
    return SendRequest<ClanGetCurrentResponse>("clan.changeUserRank", {{"uid", Text(playerId)}, {"rank", Text(rank)}});
}

Sent<Response> ClanKickPlayerRequest::Send(int playerId) {
    // Response takes an answer in any form, so success says no more than that no error came.
    return SendRequest<Response>("clan.kickUserFromClan", {{"uid", Text(playerId)}});
}

// ---- Coming and going

Sent<ClanChangeResponse> ClanJoinRequestRequest::Send(int clanId, const std::string& text) {
    return SendRequest<ClanChangeResponse>("clan.join.request", {{"clanId", Text(clanId)}, {"text", text}});
}

Sent<Response> ClanJoinAcceptRequest::Send(int uid) {
    return SendRequest<Response>("clan.join.accept", {{"userId", Text(uid)}});
}

Sent<Response> ClanJoinRejectRequest::Send(int uid) {
    return SendRequest<Response>("clan.join.reject", {{"userId", Text(uid)}});
}

Sent<Response> ClanLeaveRequest::Send() { return SendRequest<Response>("clan.leaveClan"); }

// ---- Chat and help

Sent<Response> ClanMessageRequest::Send(const std::string& text) {
    // Here type is the fixed word "text"; in the help requests below it is a number.
    return SendRequest<Response>("clan.message", {{"type", "text"}, {"text", text}});
}

Sent<Response> ClanAskHelpRequest::Send(int type) {
    return SendRequest<Response>("clan.helpRequest.ask", {{"type", Text(type)}});
}

Sent<Response> ClanHelpSendRequest::Send(int uid, int type) {
    return SendRequest<Response>("clan.helpRequest.help", {{"userId", Text(uid)}, {"type", Text(type)}});
}

Sent<Response> ClanSendHelpRequest::Send(int type, const std::string& pid) {
    // Calls the same method as ClanHelpSendRequest, but sends a pid in place of the userId. The
    // parameters are also the other way round, with type first.
    return SendRequest<Response>("clan.helpRequest.help", {{"pid", pid}, {"type", Text(type)}});
}

}  // namespace game::server
