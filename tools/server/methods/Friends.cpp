// Friends and rankings.
#include <algorithm>

#include "server/methods/Methods.h"

namespace devserver {

// Gives the record that the rankings, the friend lists and the answer to a new friendship share.
// The "clan" key is added only for a member of a clan; for anybody else it is left out, not set to
// null.
Json FriendData(Context& context, const Player& player) {
    Json::Record data{{"id", player.uid},          {"platformId", player.PublicId()}, {"rating", player.rating},
                      {"country", player.country}, {"nickName", player.nickName},     {"level", player.level}};
    if (const Clan* clan = context.world.ClanOf(player.uid)) data.emplace_back("clan", ClanInList(context, *clan));
    return data;
}

namespace {

// Takes the pointers by value, so sorting leaves the caller's list as it was. The highest rating
// comes first, and the stable sort keeps equal ratings in the order given: ratings 5, 9, 5 with a
// count of 2 give the 9 and then the first 5. A count of zero or less gives an empty list.
Json Ranking(Context& context, std::vector<const Player*> players, int count) {
    std::ranges::stable_sort(players, std::greater(), &Player::rating);
    Json::List result;
    for (const Player* player : players)
        if (std::ssize(result) < count) result.push_back(FriendData(context, *player));
    return Json::Record{{"result", result}};
}

Json GetUserTop(Context& context) {
    // The caller is looked up only for a local ranking, so without it an unknown caller isn't
    // refused. An empty country means no filter, also when it is the caller's own.
    const std::string country = context.call.Text("local") == "true" ? context.Caller().country : "";
    std::vector<const Player*> players;
    for (const Player& player : context.world.players)
        if (country.empty() || player.country == country) players.push_back(&player);
    return Ranking(context, players, context.call.Number("count"));
}

Json GetFollowers(Context& context) {
    std::vector<const Player*> players;
    // A number in the list that belongs to nobody would refuse the whole call, as Other throws.
    for (const int uid : context.Caller().followers) players.push_back(&context.Other(uid));
    return Ranking(context, players, std::numeric_limits<int>::max());
}

Json GetFollowerByUid(Context& context) {
    return Json::Record{{"user", FriendData(context, context.Other(context.call.Number("userId")))}};
}

Json AddFollower(Context& context) {
    Player &caller = context.Caller(), &other = context.Other(context.call.Number("userId"));
    // Comparing addresses is enough, since both references lead to the player kept in the world,
    // not to a copy.
    if (&caller == &other) throw Refusal(Refusal::NoSuchUser, "nobody is their own friend");
    // Friendship is kept on both sides, so each gets the other's number. The check before each
    // entry makes a repeated call harmless and completes a friendship that only one side has.
    for (auto [one, friend_] : {std::pair(&caller, &other), std::pair(&other, &caller)})
        if (!std::ranges::count(one->followers, friend_->uid)) one->followers.push_back(friend_->uid);
    return Json::Record{{"user", FriendData(context, other)}};
}

Json RemoveFollower(Context& context) {
    Player &caller = context.Caller(), &other = context.Other(context.call.Number("userId"));
    // Both sides have to go, or one would still list the other. If they weren't friends, nothing
    // changes.
    std::erase(caller.followers, other.uid);
    std::erase(other.followers, caller.uid);
    return Json::Record{};
}

// Of social networks, which there are none of here.
Json GetContacts(Context&) { return Json::Record{{"contacts", Json::List{}}}; }
Json GetFriendsTop(Context&) { return Json::Record{}; }

}  // namespace

const Methods FriendMethods{{"getUserTop", GetUserTop},
                            {"followers.get", GetFollowers},
                            {"followers.getFollowerByUid", GetFollowerByUid},
                            {"followers.addFollower", AddFollower},
                            {"followers.removeFollower", RemoveFollower},
                            {"contacts.get", GetContacts},
                            {"getFriendsTop", GetFriendsTop}};

}  // namespace devserver
