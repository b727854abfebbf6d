/*
 * Resolves what a call names: a method, by searching the five tables in turn, or a player, where a
 * null from the world becomes a NoSuchUser refusal, so that callers get a reference they needn't
 * check.
 */
#include "server/methods/Methods.h"

#include "base/Text.h"

namespace devserver {

static Player& Known(Player* player, std::string_view name) {
    if (!player) throw Refusal(Refusal::NoSuchUser, fmt::format("nobody is known as {}", name));
    return *player;
}

Player& Context::Caller() const { return Known(world.Find(call.platformId), call.platformId); }
Player& Context::Other(int uid) const { return Known(world.Find(uid), std::to_string(uid)); }

const Method* FindMethod(std::string_view name) {
    for (const Methods* methods : {&ConnectionMethods, &PlayerMethods, &ClanMethods, &FriendMethods, &MailMethods})
        if (const auto found = methods->find(name); found != methods->end()) return &found->second;
    return nullptr;
}

}  // namespace devserver
