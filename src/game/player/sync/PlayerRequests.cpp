/*
 * Builds the requests that carry the player's identity, document and rewards, and hands each to
 * the RequestController, which may hold it back until the session is ready. The arguments are read
 * from the Player while the request is built, so a request that waits keeps the values of that
 * moment.
 */
#include "game/player/sync/PlayerRequests.h"

#include "game/player/Player.h"

namespace game::player {

using server::Request, server::RequestController, server::Response, server::Sent;

static std::string SessionId() { return std::to_string(Player::Instance()->GetData().sessionId); }

Sent<AuthorizeResponse> AuthorizeRequest::Send() {
    Request<AuthorizeResponse> request(method);
    request.AddArgument("sessionId", SessionId());
    return RequestController::Instance()->Send(std::move(request));
}

Sent<SyncGetDataResponse> SyncGetDataRequest::Send() {
    Request<SyncGetDataResponse> request("sync.getData");
    request.AddArgument("sessionId", SessionId());
    return RequestController::Instance()->Send(std::move(request));
}

Sent<Response> SyncSetDataRequest::Send() {
    Player& player = *Player::Instance();
    Request<Response> request("sync.setData");
    request.AddArgument("rating", std::to_string(player.GetData().levels.totalStars));
    request.AddArgument("country", "");
    request.AddArgument("language", player.Settings().Locale());
    request.AddArgument("version", player.GetCurrentLibver());
    request.AddArgument("deviceHash", player.Settings().Hash());
    request.AddArgument("showDiff", "false");
    request.AddArgument("nickName", player.GetData().meData.me.nickname);
    PlayerData& data = player.GetData();
    // SyncManager reads -1 as nothing noted and goes by the document's own stamp. The live
    // document holds it only while the next line turns it into text.
    data.stampBeforeExchange = -1;  // each device has its own
    request.AddWWWArgument("game", R"({"syncData":)" + ToJson(data) + "}");
    // Noted without waiting for the answer. With a stamp of 57 the server gets -1 and this device
    // keeps 57, so a server's copy stamped 57 doesn't make it look behind.
    data.stampBeforeExchange = data.stamp;  // on a full disk that is newer than what was noted before
    return RequestController::Instance()->Send(std::move(request));
}

Sent<Response> TakeRewardsRequest::Send(const std::vector<int>& ids) {
    Request<Response> request("takeRewards");
    request.AddArgument("ids", ToJson(ids));
    return RequestController::Instance()->Send(std::move(request));
}

}  // namespace game::player
