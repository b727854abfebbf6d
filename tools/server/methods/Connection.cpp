// The greeting, who somebody is, and what is only taken note of.
#include <random>

#include "base/Text.h"
#include "server/methods/Methods.h"

namespace devserver {

namespace {

// The texts must contain this language: TextsFor dereferences it without a check when another
// isn't found.
constexpr const char* DefaultLanguage = "en";

// Two random numbers, each padded to eight hex digits, so the name has 16 characters even if a
// number is small: 1f becomes 0000001f.
std::string NewSecret() {
    std::random_device random;
    return fmt::format("{:08x}{:08x}", random(), random());
}

// The reference leads into the context's texts, so it is good as long as they are. An unknown
// language gets the default one, with no error.
const Json& TextsFor(const Context& context, const std::string& language) {
    const Json* texts = context.texts.Find(language);
    return texts ? *texts : *context.texts.Find(DefaultLanguage);
}

const Json& RewardsFor(const Context& context, const std::string& language) {
    return *TextsFor(context, language).Find("rewards");
}

// What still waits for the player is said in the new language, too.
void SetLanguage(Context& context, Player& player, const std::string& language) {
    // The rewards are replaced only if they still equal the full list of the old language,
    // compared as written JSON. Once the list differs, for instance because one is gone, it stays
    // as it is, so nothing comes back with a change of language. The comparison needs the old
    // language, so it has to come before the assignment below.
    if (Json(player.rewards).Write() == RewardsFor(context, player.language).Write())
        player.rewards = std::get<Json::List>(RewardsFor(context, language).value);
    player.language = language;
}

// Neighbours of the same country, two of whom have written.
void Introduce(Context& context, Player& player) {
    constexpr int Lives = 1;
    constexpr size_t Friends = 3, Letters = 2;
    for (const Player& other : context.world.players) {
        // Passes over people and other countries, and over everybody once three followers are
        // found.
        if (!other.isBot || other.country != player.country || player.followers.size() == Friends) continue;
        player.followers.push_back(other.uid);
        // The limit is on the mails the player has, not on the friends, so the third follower
        // stays silent when the first two have written.
        if (player.mails.size() < Letters) SendGift(context, player, other, Lives);
    }
}

// A name that the server has never heard of is one of a world that was deleted: the player goes on in this one.
Player& Welcome(Context& context) {
    const bool isNew = context.call.Has("register");
    const std::string network = context.call.Has("overridePlatform") ? context.call.Text("overridePlatform") : "";
    // A new player gets a fresh secret as a name, which InitV2 sends back as platformId; others
    // are looked up by network and viewer_id.
    const std::string name = isNew ? NewSecret() : LoginOf(network, context.call.Text("viewer_id"));
    Player* player = context.world.Find(name);
    if (!player) {
        const Json& texts = TextsFor(context, context.call.Text("language"));
        // The player is put into the world first and filled in there, so the pointer returned is
        // to the stored one. Introduce comes last, because it needs the country.
        player = &context.world.players.emplace_back();
        player->uid = context.NewId();
        player->platformId = name;
        player->creation = context.Now();
        player->country = std::get<std::string>(texts.Find("country")->value);
        player->language = context.call.Text("language");
        player->rewards = std::get<Json::List>(RewardsFor(context, player->language).value);
        if (context.isSociable) Introduce(context, *player);
    }
    return *player;
}

// The main tables, those of the player's version, and those that a developer asked for: here they are the same, but for
// those of a test.
Json Library(Context& context, const std::string& version, const std::string& language) {
    // The tables of a test win over the common ones if the version matches. An empty version is
    // kept from matching any. Otherwise the version is echoed and the address depends on the
    // language alone.
    for (const Json& test : context.world.abTesting)
        for (const Json& library : std::get<Json::List>(test.Find("library")->value))
            if (!version.empty() && std::get<std::string>(library.Find("version")->value) == version) return library;
    return Json::Record{{"version", version}, {"overrideVersion", ""}, {"url", context.content.LibraryOf(language)}};
}

Json InitV2(Context& context) {
    Player& player = Welcome(context);
    // Has to come before the texts and tables are chosen, as they go by player.language. For a new
    // player it changes nothing, since Welcome has set the same language.
    SetLanguage(context, player, context.call.Text("language"));
    player.sessionId = context.call.Number("sessionId");
    const Json& texts = TextsFor(context, player.language);
    Json::List libraries, locales;
    // The argument is itself JSON, a list of versions; the answer keeps its order, one library for
    // each.
    for (auto& version : FromJson<std::vector<std::string>>(context.call.Text("libraryList")))
        libraries.push_back(Library(context, version, player.language));
    for (auto& [locale, any] : std::get<Json::Record>(context.texts.value)) locales.push_back(locale);
    const bool isNew = context.call.Has("register");
    // A new player learns the secret to log in with next time; others get back the viewer_id just
    // as they sent it.
    const Json::Record authvars{{"platformId", isNew ? player.platformId : context.call.Text("viewer_id")},
                                {"locale", player.language}};
    return Json::Record{
        {"game", Json::Record{{"apiUrl", context.host},
                              {"staticUrl", context.host + "/static/"},
                              {"pid", "1"},
                              {"userId", player.uid},
                              {"authvars", authvars}}},
        {"abTesting", context.world.abTesting},
        {"initControl", Json::Record{{"window", *texts.Find("window")},
                                     {"appVersionV2", ""},
                                     {"libraryUpdateVersionV2", context.world.libraryUpdateVersionV2},
                                     {"softLibraryUpdateVersionV2", context.world.softLibraryUpdateVersionV2},
                                     {"marketUrl", ""},
                                     {"zonesCountForPreloading", 0},
                                     {"enableDebugLogger", true},
                                     {"kibanaSyncTime", 60}}},
        {"localeAvailable", locales},
        {"libraryList", libraries}};
}

// Enters the player in the first of the tests that fit.
Json AbStartV2(Context& context) {
    // The order of the caller's list decides, not that of the tests: with 7 and 3 asked for and
    // both present, 7 is taken. Of its libraries the first is given, so a test needs at least one.
    // An abId of 0 means that none fits.
    for (const int id : context.call.Numbers("fitAb"))
        for (const Json& test : context.world.abTesting)
            if (std::get<int64_t>(test.Find("id")->value) == id)
                return Json::Record{{"abId", id},
                                    {"abTrack", "a"},
                                    {"library", std::get<Json::List>(test.Find("library")->value).at(0)}};
    return Json::Record{{"abId", 0}};
}

Json TestSig(Context& context) {
    return Json::Record{{"value", context.call.Text("value")}, {"digitSig", context.call.Text("id")}};
}

// Shared by the calls whose content is dropped; the empty record only tells the client that they
// have arrived.
Json TakeNote(Context&) { return Json::Record{}; }

}  // namespace

const Methods ConnectionMethods{{"initV2", InitV2}, {"ab.startV2", AbStartV2}, {"testSig", TestSig},
                                {"ping", TakeNote}, {"log", TakeNote},         {"stat.send", TakeNote}};

}  // namespace devserver
