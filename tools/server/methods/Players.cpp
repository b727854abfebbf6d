// The player's document, what it has bought, and what others see of it.
#include <algorithm>

#include "server/methods/Methods.h"

namespace devserver {

namespace {

// What others see of a document.
struct Shown {
    struct Item {
        int id = 0;
        bool isChosen = false, isCollected = false;
        FIELDS(id, isChosen, isCollected)
    };
    struct Levels {
        int currentLevelOrder = 1;
        FIELDS(currentLevelOrder)
    };
    struct Frames {
        std::vector<Item> frames;
        FIELDS(frames)
    };
    struct Avatars {
        std::vector<Item> avatars;
        FIELDS(avatars)
    };
    struct Statues {
        std::vector<Item> statues;
        FIELDS(statues)
    };
    Levels levels;
    Frames framesData;
    Avatars avatarsData;
    Statues statuesData;
    FIELDS(levels, framesData, avatarsData, statuesData)
};

// The number of the first item marked as chosen, or 0 if none is: of 3 (not chosen), 5 and 7 (both
// chosen) it gives 5.
int Chosen(const std::vector<Shown::Item>& items) {
    const auto found = std::ranges::find(items, true, &Shown::Item::isChosen);
    return found == items.end() ? 0 : found->id;
}

// Stores the document whole, for the game to get back unchanged, and draws from it the few values
// that FriendData and GetProfile show to others. Reading goes into a local first, so nothing of
// the player is touched until it has succeeded.
void Keep(Player& player, const Json& document) {
    Shown shown;
    json::Read(document, shown);  // or it throws, and the last one stays
    player.syncData = document;
    player.level = shown.levels.currentLevelOrder;
    player.frameId = Chosen(shown.framesData.frames);
    player.avatarId = Chosen(shown.avatarsData.avatars);
    // The list is built anew from each document; without clearing, every sync would add the same
    // statues again.
    player.statues.clear();
    for (const Shown::Item& statue : shown.statuesData.statues)
        if (statue.isCollected) player.statues.push_back(statue.id);
}

// The part of the answer that Authorize and SyncGetData have in common: the stored document, when
// and from where it came, and how the player stands with clans.
Json ResponseGame(Context& context, const Player& player) {
    Json::List requests;
    // Requests aren't kept with the player but gathered from the messages of all clans. Only a
    // "join" message by this player in a private clan counts; "id" is then the player's number and
    // "requestId" the clan's. The time is cut to a thousandth, so 5999 becomes 5.
    for (const Clan& clan : context.world.clans)
        for (const Clan::Message& message : clan.messages)
            if (clan.isPrivate && message.type == "join" && message.uid == player.uid)
                requests.push_back(
                    Json::Record{{"id", player.uid}, {"requestId", clan.id}, {"timestamp", message.creation / 1000}});
    // Without a clan the record is still sent, with 0 as the clan's id, and requests are listed
    // either way.
    const Clan* clan = context.world.ClanOf(player.uid);
    return Json::Record{{"lastSyncDevice", player.lastSyncDevice},
                        {"lastSyncStamp", player.lastSyncStamp},
                        {"syncData", player.syncData},
                        {"sharedClan", Json::Record{{"id", clan ? clan->id : 0},
                                                    {"lastMessage", ""},
                                                    {"clanEnterStamp", player.clanEnterStamp},
                                                    {"requestList", requests}}},
                        {"_id", player.uid}};
}

// Who signs in on the first screen has a new account, in which there is no game yet. The login has begun the game a
// second time, but that is no second visit.
bool IsFirstVisit(const Player& player) { return player.lastSyncStamp == 0 && player.sessionId <= 2; }

// Stores the session's number first, because both the answer and IsFirstVisit read it. An account
// that has never synced gets no rewards in session 2 but does in session 3. Rewards are only shown
// here; they stay with the player until TakeRewards removes them.
Json Authorize(Context& context) {
    Player& player = context.Caller();
    player.sessionId = context.call.Number("sessionId");
    // Purchases are appended as they come in, so the last one is the newest. 0 means that nothing
    // was bought.
    const int64_t lastPaid = player.purchases.empty() ? 0 : player.purchases.back().stamp;
    return Json::Record{
        {"user", Json::Record{{"game", ResponseGame(context, player)},
                              {"billing", Json::Record{{"count", static_cast<int64_t>(player.purchases.size())},
                                                       {"lastPaid", lastPaid}}},
                              {"type", context.world.isEverybodyAdmin ? "admin" : "user"},
                              {"geoIp", Json::Record{{"country", player.country}}},
                              {"nickName", player.nickName},
                              {"justRegistered", false},
                              {"sessionId", player.sessionId},
                              {"creation", player.creation}}},
        {"rewards", IsFirstVisit(player) ? Json::List() : player.rewards}};
}

// Changes nothing. The session's number is the one that Authorize stored last.
Json SyncGetData(Context& context) {
    const Player& player = context.Caller();
    return Json::Record{{"game", ResponseGame(context, player)}, {"sessionId", player.sessionId}};
}

Json SyncSetData(Context& context) {
    // The parameter is itself JSON written as text, so it needs parsing of its own.
    const Json game = Json::Parse(context.call.Text("game"));
    const Json* document = game.Find("syncData");
    // A missing document and a null one are refused alike, before the player is touched, so
    // neither can replace a stored game.
    if (!document || document->IsNull()) throw Refusal(Refusal::WrongParameters, "no document");
    Player& player = context.Caller();
    // This goes before the other fields because it can throw: then the stamp, rating and names
    // stay as they were, along with the old document.
    Keep(player, *document);
    player.lastSyncDevice = context.call.Text("deviceHash");
    // In seconds. Once this is no longer 0, IsFirstVisit is false and Authorize hands out rewards.
    player.lastSyncStamp = context.Now();
    player.rating = context.call.Number("rating");
    player.nickName = context.call.Text("nickName");
    player.language = context.call.Text("language");
    return Json::Record{};
}

Json TakeRewards(Context& context) {
    // Numbers that match no reward are ignored, so asking twice does no harm. Whatever fills the
    // rewards must give each one an integer "id", which the comparison relies on.
    const std::vector<int> ids = context.call.Numbers("ids");
    std::erase_if(context.Caller().rewards, [&](const Json& reward) {
        return std::ranges::count(ids, std::get<int64_t>(reward.Find("id")->value)) > 0;
    });
    return Json::Record{};
}

// Shows what Keep drew from the last document. The rating is sent as text here, whereas FriendData
// sends it as a number. A player without a clan passes null to ClanData, which answers with the id
// 0.
Json GetProfile(Context& context) {
    const Player& player = context.Other(context.call.Number("userId"));
    return Json::Record{{"nickName", player.nickName},
                        {"level", player.level},
                        {"rating", std::to_string(player.rating)},
                        {"statues", json::Write(player.statues)},
                        {"frameId", player.frameId},
                        {"avatarUrl", ""},
                        {"avatarId", player.avatarId},
                        {"clan", ClanData(context, context.world.ClanOf(player.uid))}};
}

// A game that didn't hear the answer asks again: the same purchase counts once.
Json BillingCallback(Context& context) {
    // Only the presence of the parameter counts; its value isn't read.
    if (!context.call.Has("sku")) throw Refusal(Refusal::UnknownProduct, "a product that the game doesn't know");
    Player& player = context.Caller();
    const std::string& token = context.call.Text("purchaseToken");
    // Looks among the caller's own purchases only. The refusal comes before anything is stored, so
    // a repeated token leaves the list as it was.
    if (std::ranges::count(player.purchases, token, &Purchase::token) > 0)
        throw Refusal(Refusal::TransactionExists, "this purchase is known");
    // Has to be appended at the end, since Authorize takes the last entry for the newest.
    player.purchases.push_back({context.call.Number("bankId"), token, context.Now()});
    return Json::Record{};
}

// The limit is inclusive: a timestamp of 100 also gives a purchase stamped 100. Stamps are in
// seconds, so the caller's limit has to be too.
Json BillingGet(Context& context) {
    Json::List transactions;
    for (const Purchase& purchase : context.Caller().purchases)
        if (purchase.stamp >= context.call.Number("timestamp"))
            transactions.push_back(Json::Record{{"bank_id", purchase.bankId}, {"transaction_id", purchase.token}});
    return Json::Record{{"transactions", transactions}};
}

}  // namespace

const Methods PlayerMethods{{"authorize", Authorize},        {"sync.getData", SyncGetData},
                            {"sync.setData", SyncSetData},   {"takeRewards", TakeRewards},
                            {"user.getProfile", GetProfile}, {"billing.callback", BillingCallback},
                            {"billing.get", BillingGet}};

}  // namespace devserver
