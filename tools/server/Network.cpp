/*
 * Serves a made-up social network from the people in network.json. NetworkPage splits the path and
 * passes it to FriendsOf for a list in JSON or to Portrait for a picture, and the links in the
 * lists lead back to those portraits. A person's portrait field decides what comes: a drawn face
 * in one of several forms, a redirect, or a page that is no picture.
 */
#include "server/Network.h"

#include <algorithm>

#include "Places.h"
#include "base/File.h"
#include "base/Text.h"
#include "server/Call.h"
#include "server/Portraits.h"

namespace devserver {

namespace {

struct Person {
    std::string uid, firstName, lastName, gender, online, portrait;
    int age = 0;
    bool plays = false;
    FIELDS(uid, firstName, lastName, gender, online, portrait, age, plays)
};
using People = std::vector<Person>;

// Read at the first call and then kept, so changes to the file show after a restart. Portrait
// needs the same list each time, since it compares and subtracts iterators from separate calls.
const People& Everybody() {
    static const auto people = FromJson<People>(ReadFile(SourceDir() + "/tools/server/network.json"));
    return people;
}

std::string PortraitOf(const Person& person, const std::string& host, int side) {
    if (person.portrait.empty()) return {};
    const bool isElsewhere = person.portrait == "elsewhere";  // the same machine by another name
    const std::string site = isElsewhere ? text::Replace(host, "127.0.0.1", "localhost") : host;
    return fmt::format("https://{}/network/portraits/{}/{}", site, person.uid, side);
}

Json Describe(const Person& person, const std::string& host, int64_t now) {
    // In milliseconds, as `now` must be too. Age 30 gives 30 % 7 = 2, so that person was last
    // online two days ago.
    constexpr int64_t Day = 86'400'000;
    return Json::Record{{"uid", person.uid},
                        {"firstName", person.firstName},
                        {"lastName", person.lastName},
                        {"picLink50x50", PortraitOf(person, host, 50)},
                        {"picLink128x128", PortraitOf(person, host, 128)},
                        {"gender", person.gender},
                        {"online", person.online},
                        {"age", person.age},
                        {"lastOnline", now - person.age % 7 * Day}};
}

// Everybody knows everybody else.
Json FriendsOf(const std::string& uid, const World& world, const std::string& host, int64_t now) {
    Json::List people, players;
    for (const Person& person : Everybody()) {
        if (person.uid == uid) continue;
        people.push_back(Describe(person, host, now));
        // The world has players under their login, "fb:ada" for the uid "ada". Somebody with the
        // plays flag counts even without being there.
        const bool hasGame = std::ranges::count(world.players, LoginOf("fb", person.uid), &Player::platformId) > 0;
        if (person.plays || hasGame) players.push_back(person.uid);
    }
    return Json::Record{{"people", people}, {"appUsers", players}};
}

Reply Portrait(const std::string& uid, int side) {
    constexpr int TooLong = 700;  // pixels
    const auto person = std::ranges::find(Everybody(), uid, &Person::uid);
    if (person == Everybody().end()) return {.status = 404};
    // The place in the list chooses the face, so a new order in the file changes the faces.
    const size_t number = static_cast<size_t>(person - Everybody().begin());
    const std::string& kind = person->portrait;
    if (kind == "gif") return {.body = TinyGif()};
    if (kind == "page") return {.body = "<html>Here was a face.</html>"};
    if (kind == "redirect") return {.status = 302, .location = "/network/portraits/ada/50"};
    if (kind == "jpeg") return {.body = DrawFace(number, side).Jpeg()};
    // A "large" portrait ignores the side that was asked for.
    return {.body = DrawFace(number, kind == "large" ? TooLong : side).Png()};
}

}  // namespace

Reply NetworkPage(const std::string& page, const World& world, const std::string& host, int64_t now) {
    const auto parts = text::Split(page, '/');
    const std::string name(parts.size() > 1 ? parts[1] : "");
    // "portraits/ada/128" gives the name "ada" and the side 128. A side that is missing or no
    // number becomes 0, which ends in the 404 below.
    const int side = parts.size() > 2 ? text::ToNumber<int>(parts[2]).value_or(0) : 0;
    if (parts[0] == "people") return {.body = FriendsOf({}, world, host, now).Write()};
    if (parts[0] == "friends") return {.body = FriendsOf(name, world, host, now).Write()};
    if (parts[0] == "portraits" && side > 0 && side <= 256) return Portrait(name, side);
    return {.status = 404, .body = "no such page"};
}

}  // namespace devserver
