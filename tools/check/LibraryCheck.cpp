/*
 * Checks the shipped library documents, one for each locale, and gathers complaints instead of
 * stopping at the first. The constructor unpacks the documents into _documents; Check loads them
 * one after another into the game's libraries and tests tables, texts and ids of each. Bundles,
 * levels, zones, pictures and offers follow once, after the last document has been loaded. Check
 * adds to _zones and _pictures without clearing them, so a second call on the same object would
 * list them twice. Sizes and TutorialSteps read _documents alone and need no Check before.
 */
#include "check/LibraryCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "base/File.h"
#include "base/Log.h"
#include "base/Text.h"
#include "check/LevelCheck.h"
#include "check/OfferCheck.h"
#include "check/TutorialCheck.h"
#include "engine/device/Gzip.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/LibrariesData.h"
#include "game/library/LibraryFileList.h"
#include "game/library/LibraryList.h"
#include "match3/core/M3Exception.h"
#include "pack/Files.h"

namespace fs = std::filesystem;
using namespace game::library;

namespace {

// Every value that isn't a record or a list, with where it stands ("market 3") and its keys ("market.drop.data").
using Visitor = std::function<void(const Json& value, const std::string& place, const std::string& keys)>;
// Walks the tree depth first. Starting from empty strings, the first key becomes both place and
// keys; deeper keys are added with a dot, while list items leave the keys as they are, so one
// dotted path stands for a field in all rows. In {"market": [{"id": 3, "price": 5}]} the 5 is
// visited with the place "market 3" and the keys "market.price".
void VisitValues(const Json& part, const std::string& place, const std::string& keys, const Visitor& visit) {
    if (auto* record = std::get_if<Json::Record>(&part.value)) {
        for (auto& [key, field] : *record)
            VisitValues(field, keys.empty() ? key : place, keys.empty() ? key : fmt::format("{}.{}", keys, key), visit);
    } else if (auto* list = std::get_if<Json::List>(&part.value)) {
        // A dot in the keys means a list inside a row; the ids of its items don't name the place.
        const bool isTable = keys.find('.') == keys.npos;
        for (auto& item : *list) {
            const Json* id = isTable ? item.Find("id") : nullptr;
            VisitValues(item, id ? place + " " + id->Write() : place, keys, visit);
        }
    } else {
        visit(part, place, keys);
    }
}

// Fields that name a row of another table; 0 names none, where that is allowed.
struct Reference {
    std::string_view keys, table;
    bool isNeeded = false;
};
constexpr Reference References[] = {{"avatars.typeOfReceipt.purchase", "market"},
                                    {"bank.bundle", "bundle"},
                                    {"control.client.defaultFrameID", "frames", true},
                                    {"event.bundle", "bundle"},
                                    {"event.event.spins.freeSpin", "dailySpin"},
                                    {"event.event.spins.paidSpin.two\u0421olumns", "fortune"},
                                    {"event.event.spins.paidSpin.three\u0421olumns", "fortune"},
                                    {"event.event.spins.paidSpin.four\u0421olumns", "fortune"},
                                    {"event.event.spins.paidSpin.five\u0421olumns", "fortune"},
                                    {"event.incompatibility", "event"},
                                    {"fakeMail.platformAction", "platformAction", true},
                                    {"fortune.bankId", "bank"},
                                    {"frames.bankId", "bank"},
                                    {"frames.marketId", "market"},
                                    {"level.typeLevel.levelData", "level"},
                                    {"market.bundle", "bundle"},
                                    {"statue.art_main", "bundle", true},
                                    {"statue.levels", "level", true},
                                    {"zone.levels", "level", true},
                                    {"zone.pictureMap", "bundle", true}};

// "{0}", "{levelOrder}": what is filled in when a text is shown.
std::vector<std::string> FilledPlaces(const Json& value) {
    std::vector<std::string> places;
    if (auto* said = std::get_if<std::string>(&value.value))
        for (size_t from = said->find('{'); from != said->npos; from = said->find('{', from + 1))
            places.push_back(said->substr(from, said->find('}', from) - from + 1));
    return places;
}

const Reference* ReferenceOf(std::string_view keys) {
    // Static, because their addresses are returned. Boosts and currencies are told by the end of
    // the keys, in whatever table they stand, and for them 0 isn't allowed.
    static constexpr Reference Boost{"", "boost", true}, Currency{"", "currency", true};
    if (keys.ends_with(".boostID")) return &Boost;
    if (keys.ends_with(".currencyID")) return &Currency;
    auto found = std::ranges::find(References, keys, &Reference::keys);
    return found == std::end(References) ? nullptr : found;
}

}  // namespace

LibraryCheck::LibraryCheck(const fs::path& content, const fs::path& shipped) : _content(content), _shipped(shipped) {
    // Without the list _documents stays empty, and the checks that go by locale have nothing to
    // do.
    if (!fs::exists(shipped / "LibraryList.txt")) return;
    for (auto& file : FromJson<LibraryGetFileListResponseData>(ReadFile(shipped / "LibraryList.txt")).response.files)
        _documents[file.locale] = Json::Parse(engine::Gunzip(ReadFile(shipped / ("Library_" + file.locale + ".bin"))));
}

std::vector<std::string> LibraryCheck::Check(bool alsoLevels) {
    LibraryList list;
    for (auto& [locale, tables] : _documents) {
        auto document = std::make_shared<LibrariesData>();
        json::Read(tables, *document);
        {
            // IsDataValid reports through the log, so what is logged meanwhile becomes a
            // complaint. The block ends the listening before LoadData and the checks below, whose
            // log entries aren't meant.
            auto listening = logs::OnEntry().Add([this](auto& entry) { Complain("library", entry.text); });
            list.IsDataValid(*document);
        }
        // Has to come before the checks below, which ask the libraries' Instance() for the rows of
        // this locale.
        list.LoadData(document);
        // Written back, the document holds what the game took from the tables; CheckKeys finds
        // what it passed over by comparing the two.
        const Json known = json::Write(*document);
        CheckKeys(tables, known, "library");
        CheckTargeting(known);
        CheckTexts(locale);
        CheckIds(tables);
        CheckGoods();
        CheckReels("dailySpin", FreeSpinLibrary::Instance()->EnumerateItems());
        CheckReels("fortune", PaidSpinLibrary::Instance()->EnumerateItems());
    }
    CheckBundles();
    if (alsoLevels) CheckLevels();
    CollectZones();
    CollectPictures();
    CollectOffers();
    CheckTranslations();
    return {_complaints.begin(), _complaints.end()};
}

// What the game doesn't read was misspelt.
void LibraryCheck::CheckKeys(const Json& tables, const Json& known, const std::string& place) {
    // Goes by the fields of tables, so one that the game knows and the file leaves out is no
    // complaint. An unknown field is reported itself, and nothing below it is looked at.
    if (auto* record = std::get_if<Json::Record>(&tables.value)) {
        for (auto& [key, field] : *record) {
            if (const Json* read = known.Find(key))
                CheckKeys(field, *read, place == "library" ? key : fmt::format("{}.{}", place, key));
            else
                Complain(place, "the game doesn't know " + key);
        }
    } else if (auto* list = std::get_if<Json::List>(&tables.value)) {
        // Item i of one list is compared with item i of the other, so known has to come from the
        // same tables, with as many items in the same order.
        for (size_t i = 0; i < list->size(); ++i) CheckKeys((*list)[i], std::get<Json::List>(known.value)[i], place);
    }
}

void LibraryCheck::CheckTexts(const std::string& locale) {
    // Asks the locale as the game has loaded it, not the raw table. Its values have to be strings,
    // as std::get throws on others.
    VisitValues(json::Write(*LocaleLibrary::Instance()->Locale()), "", "locale", [&](auto& value, auto&, auto& keys) {
        if (std::get<std::string>(value.value).empty()) Complain(locale, keys + " is empty");
    });
}

// What one language says, such as the title of a boost, the others have to say too, with the same places for numbers
// and names in it.
void LibraryCheck::CheckTranslations() {
    // Works in two passes. The first turns each text into the complaint that a language without it
    // would get, and notes which languages have it; the second hands the complaint to those that
    // aren't noted. If one language calls boost 3 "{0} moves" and another just "Moves", then
    // "boost 3: title lacks {0}" is noted for the first and told to the second. No language is the
    // model for the others.
    OrderedMap<std::string, OrderedSet<std::string>> languages;  // by what is said
    for (auto& [locale, tables] : _documents)
        for (auto& file : FilesOfType(_content / "library" / locale, ".json")) {
            const std::string table = file.stem();
            VisitValues(Json::Parse(ReadFile(file)), table, table,
                        [&, &here = locale](auto& value, auto& place, auto& keys) {
                            const std::string name = keys.substr(keys.find('.') + 1);
                            languages[fmt::format("{}: no {}", place, name)].insert(here);
                            for (auto& filled : FilledPlaces(value))
                                languages[fmt::format("{}: {} lacks {}", place, name, filled)].insert(here);
                        });
        }
    for (auto& [said, locales] : languages)
        for (auto& [locale, tables] : _documents)
            if (!locales.contains(locale)) Complain(locale, said);
}

void LibraryCheck::CheckIds(const Json& tables) {
    // Filled from all tables before any reference is looked at, because a row can name one in a
    // table that comes later. Ids are kept as Write gives them, the form in which the references
    // are looked up too.
    OrderedMap<std::string, OrderedSet<std::string>> ids;
    for (auto& [table, rows] : std::get<Json::Record>(tables.value))
        if (auto* list = std::get_if<Json::List>(&rows.value))
            for (size_t i = 0; i < list->size(); ++i) {
                const Json* id = (*list)[i].Find("id");
                if (!id)
                    Complain(table, fmt::format("row {} has no id", i + 1));
                else if (!ids[table].insert(id->Write()))
                    Complain(table, "two rows are called " + id->Write());
            }
    VisitValues(tables, "", "", [&](auto& value, auto& place, auto& keys) {
        const Reference* reference = ReferenceOf(keys);
        const std::string id = value.Write();
        // A 0 in frames.bankId names no row and passes; in zone.pictureMap, which isNeeded, it is
        // looked up like other ids.
        if (reference && (reference->isNeeded || id != "0") && !ids[reference->table].contains(id))
            Complain(place, fmt::format("there is no {} {}", reference->table, id));
    });
}

// A range of players counts only if both its bounds are set: else the row is for everybody.
void LibraryCheck::CheckTargeting(const Json& known) {
    // Carried from a min to the max visited after it, so it depends on known holding the two in
    // that order.
    bool hasMin = false;
    VisitValues(known, "", "", [&](auto& value, auto& place, auto& keys) {
        if (keys.find(".data.") == keys.npos) return;
        // -1 stands for a bound that isn't set. A min of 5 with a max of -1 lacks its max, a min
        // of -1 with a max of 5 lacks its min, and two of -1 are in order.
        const bool isSet = value.Write() != "-1";
        if (keys.ends_with(".min")) hasMin = isSet;  // it stands before the other one
        if (keys.ends_with(".max") && hasMin != isSet)
            Complain(place, fmt::format("{} lacks its {}",
                                        keys.substr(keys.find('.') + 1, keys.rfind('.') - keys.find('.') - 1),
                                        hasMin ? "max" : "min"));
    });
}

// What code asks for by number or name.
void LibraryCheck::CheckGoods() {
    using Boosts = BoostLibrary;
    for (int id :
         {Boosts::ID_WHIP, Boosts::ID_CRYSTALLIZATION, Boosts::ID_PAW, Boosts::ID_REVERT_TURN, Boosts::ID_GLOVE,
          Boosts::ID_BROOM, Boosts::ID_COIN, Boosts::ID_COLOR_BOMB, Boosts::ID_CAT_BOMB, Boosts::EXTRA_TURNS_ON_LEVEL,
          Boosts::ID_BOMB_AND_LINE, Boosts::ID_MAUL, MarketLibrary::ID_TIMER_BOMB_LOSE}) {
        if (!Boosts::Instance()->GetItem(id)) Complain("boost", fmt::format("{} is missing", id));
        // A row whose first price has no hard currency doesn't count as a seller, even if a later
        // price has some.
        const auto seller = MarketLibrary::Instance()->GetItemWithBoostDrop(id);
        if (!seller || seller->price.empty() || seller->price[0].GetCurrencyCount(CurrencyLibrary::HARD_ID) == 0)
            Complain("market", fmt::format("nothing sells boost {} for currency 1", id));
    }
    OrderedSet<std::string> products;
    for (auto& product : BankLibrary::Instance()->EnumerateItems()) {
        if (!products.insert(product->identificator))
            Complain("bank", "two products are called " + product->identificator);
        if (product->usdPrice > 0 && product->price <= 0)
            Complain(fmt::format("bank {}", product->id), "it has a usdPrice, but no price, which late payments count");
    }
    for (const char* name :
         {"lives.respawn", "offline.2d", "offline.3d", "offline.5d", "offline.7d", "offline.14d", "offline.30d"})
        if (!NotificationLibrary::Instance()->GetItemByIdentifier(name))
            Complain("notificationMobile", fmt::format("{} is missing", name));
    for (auto& icon : ClanIconLibrary::Instance()->EnumerateItems())
        if (!fs::exists(_content / "art/GeraldAtlas" / (icon->fileName + ".svg")))
            Complain(fmt::format("clanIcon {}", icon->id), "there is no emblem " + icon->fileName);
    using Assets = game::assets::GameAssetsController;
    for (const char* name : {Assets::ARTDES_SHARED_BUNDLE_ID, Assets::AUDIO_SHARED_BUNDLE_ID, Assets::MAIN_M3_BUNDLE_ID,
                             Assets::MAIN_UI_BUNDLE_ID, Assets::FONTS_EU_BUNDLE_ID})
        if (!BundleLibrary::Instance()->GetBundleByName(name, true))
            Complain("bundle", fmt::format("{} is missing", name));
}

// What a reel shows has to be what it gives, and there must be more of it than is seen at once.
template <class Rows>
void LibraryCheck::CheckReels(const char* table, const Rows& rows) {
    using game::shared::DropData;
    for (auto& row : rows) {
        const std::string place = fmt::format("{} {}", table, row->id);
        if (row->rewards.size() < 4) Complain(place, "a reel needs four rewards or more");
        if (!row->rewards.empty() && row->rewards[0].weight == 1) Complain(place, "its first reward never comes");
        for (auto& reward : row->rewards) {
            // An empty or longer drop fails before drop[0] is read. One currency or one boost
            // passes; one of both makes 2 and fails.
            const bool isOne = reward.drop.size() == 1 && reward.drop[0].Id() != DropData::LIVES &&
                               reward.drop[0].data.currency.size() + reward.drop[0].data.boost.size() < 2;
            if (!isOne) Complain(place, "each reward has to be one thing, and no lives");
        }
    }
}

void LibraryCheck::CheckBundles() {
    for (auto& bundle : BundleLibrary::Instance()->EnumerateItems())
        if (!fs::exists(_shipped / game::assets::GetLocalBundleName(bundle->file.binary)))
            Complain("bundle", bundle->title + " isn't there");
}

void LibraryCheck::CheckLevels() {
    // Shipped levels lie in one folder, with the path in their name: a/5.json is read as a_5.json.
    // The tutorial check gets the same reader.
    auto read = [this](const LevelLibItem& level) {
        match3::M3Exception::ForgetFirst();  // a mistake in another level isn't the reason for this one's
        return ReadFile(_shipped / text::Replace(level.file, "/", "_"));
    };
    for (auto& complaint : CheckTutorial(read)) _complaints.insert(complaint);
    for (auto& level : LevelLibrary::Instance()->EnumerateItems()) {
        // Stands inside the loop, so that a level which throws becomes one complaint and the next
        // ones are still checked. CheckLevel plays up to 20 rounds of each, which a Check without
        // alsoLevels saves.
        try {
            CheckLevel(read(*level));
        } catch (const std::exception& error) {
            Complain(fmt::format("level {}", level->id), error.what());
        }
    }
}

void LibraryCheck::CollectZones() {
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    for (auto& zone : zones.EnumerateItems()) {
        // CheckIds has complained about a pictureMap that names no bundle, so such a zone is left
        // out without another word.
        const auto bundle = BundleLibrary::Instance()->GetItem(zone->pictureMap);
        if (!bundle) continue;  // said already
        // An id without a level row isn't counted, and neither is a level that isn't usual.
        const auto levels = std::ranges::count_if(zones.GetAllLevelsInMapByZone(*zone), [](int id) {
            const auto level = LevelLibrary::Instance()->GetItem(id);
            return level && level->IsUsual();
        });
        _zones.push_back({bundle->title, zone->order, static_cast<size_t>(levels),
                          StatueLibrary::Instance()->GetAllInMap(*zone).size()});
    }
}

void LibraryCheck::CollectPictures() {
    // Notes which row wants which picture, so that a complaint can name the row; whether the
    // picture exists isn't tested here.
    for (auto& avatar : AvatarsLibrary::Instance()->EnumerateItems())
        _pictures.emplace_back(fmt::format("avatars {}", avatar->id), "AvatarsAtlas/" + avatar->fileName);
    for (auto& frame : FramesLibrary::Instance()->EnumerateItems())
        _pictures.emplace_back(fmt::format("frames {}", frame->id), "FramesAtlas/" + frame->fileName);
    // Three pictures for a statue: with the id 5 they are relic_5, relic_5_512 and relic_5_glow.
    for (auto& statue : StatueLibrary::Instance()->EnumerateItems())
        for (const char* size : {"", "_512", "_glow"})
            _pictures.emplace_back(fmt::format("statue {}", statue->id), fmt::format("relic_{}{}", statue->id, size));
}

void LibraryCheck::CollectOffers() {
    const OfferFaults faults = CheckOffers();
    for (auto& complaint : faults.complaints) _complaints.insert(complaint);
    std::ranges::copy(faults.pictures, std::back_inserter(_pictures));
}

// Counts in the raw documents and writes a line for each locale, such as "en: 900 texts, 40 boost,
// 12 market". Tables that aren't lists add no row count, and each document needs a locale table,
// whose values are the texts.
std::string LibraryCheck::Sizes() const {
    std::string sizes;
    for (auto& [locale, tables] : _documents) {
        int texts = 0;
        VisitValues(*tables.Find("locale"), "", "locale", [&](auto&...) { ++texts; });
        sizes += fmt::format("{}: {} texts", locale, texts);
        for (auto& [name, table] : std::get<Json::Record>(tables.value))
            if (auto* rows = std::get_if<Json::List>(&table.value)) sizes += fmt::format(", {} {}", rows->size(), name);
        sizes += "\n";
    }
    return sizes;
}

// Puts the steps of the locales one after another, so a step that several languages have comes up
// once for each. A document without a tutorialStep table adds none.
std::vector<TutorialStepLibItem> LibraryCheck::TutorialSteps() const {
    std::vector<TutorialStepLibItem> all;
    for (auto& [locale, tables] : _documents) {
        std::vector<TutorialStepLibItem> steps;
        if (const Json* table = tables.Find("tutorialStep")) json::Read(*table, steps);
        all.insert(all.end(), steps.begin(), steps.end());
    }
    return all;
}
