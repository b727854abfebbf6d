/*
 * Asks the server for rankings, followers, contacts and profiles of players. Each `Send` turns its
 * numbers and flags into text and passes them with the method's name to `SendRequest`, whose
 * template argument decides how the answer is read. No state is kept between calls.
 */
#include "game/server/requests/Friends.h"

#include "base/Text.h"

namespace game::server {

// The stripped name is made anew at each call; `nickName` stays as it was received. Unlike
// `NameOf`, it puts no "Player_12" in place of an empty name.
std::string GetUserTopResponse::FriendData::FriendNickName() const { return text::WithoutEmoji(nickName); }

Sent<GetUserTopResponse> GetUserTopRequest::Send(bool local, int count) {
    // `country` is empty for both lists, so only `local` tells them apart.
    return SendRequest<GetUserTopResponse>("getUserTop",
                                           {{"local", Text(local)}, {"country", ""}, {"count", Text(count)}});
}

Sent<GetUserTopResponse> GetFriendsTopRequest::Send() { return SendRequest<GetUserTopResponse>("followers.get"); }

Sent<FriendGetResponse> FriendGetRequest::Send(int uid) {
    return SendRequest<FriendGetResponse>("followers.getFollowerByUid", {{"userId", Text(uid)}});
}

Sent<FriendGetResponse> FriendInviteRequest::Send(int uid) {
    return SendRequest<FriendGetResponse>("followers.addFollower", {{"userId", Text(uid)}});
}

Sent<Response> FriendRemoveRequest::Send(int uid) {
    return SendRequest<Response>("followers.removeFollower", {{"userId", Text(uid)}});
}

Sent<FriendsGetResponse> FriendsGetRequest::Send(int step) {
    return SendRequest<FriendsGetResponse>("contacts.get", {{"step", Text(step)}});
}

Sent<Response> GetPlatformFriendsTopRequest::Send(int count) {
    return SendRequest<Response>("getFriendsTop", {{"count", Text(count)}});
}

Sent<UserGetProfileResponse> UserGetProfileRequest::Send(int uid) {
    return SendRequest<UserGetProfileResponse>("user.getProfile", {{"userId", Text(uid)}});
}

}  // namespace game::server
