/*
 * Finds players and clans by walking through the lists of the world, and tells who is online: a
 * player for 60 seconds after the last call, a bot for one hour in three.
 */
#include "server/World.h"

#include <algorithm>

#include "base/Text.h"

namespace devserver {

namespace {

// The pointer leads into the list itself: don't keep it while the list may grow or shrink.
template <class List, class Key, class Field>
auto* FindIn(List& list, const Key& key, Field field) {
    const auto found = std::ranges::find(list, key, field);
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

// Those who only fill the world come and go by the hour.
bool Player::IsOnline(int64_t now) const { return isBot ? (now / 3600 + uid) % 3 == 0 : now - seen < 60; }

Clan::Member* Clan::Find(int uid) { return FindIn(members, uid, &Member::uid); }
bool Clan::HasAsked(int uid) const {
    return std::ranges::any_of(messages, [uid](auto& message) { return message.uid == uid && message.type == "join"; });
}

Player* World::Find(int uid) { return FindIn(players, uid, &Player::uid); }
Player* World::Find(std::string_view platformId) { return FindIn(players, platformId, &Player::platformId); }
// Text that is no number counts as 0, so no player may have the uid 0.
Player* World::FindPublic(std::string_view publicId) { return Find(text::ToNumber<int>(publicId).value_or(0)); }
Clan* World::FindClan(int id) { return FindIn(clans, id, &Clan::id); }
Clan* World::ClanOf(int uid) {
    const auto found = std::ranges::find_if(clans, [uid](Clan& clan) { return clan.Find(uid); });
    return found == clans.end() ? nullptr : &*found;
}

}  // namespace devserver
