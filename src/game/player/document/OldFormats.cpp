/*
 * Turns the saves of two earlier games into a new PlayerData. Each conversion starts from a
 * default document, so whatever it doesn't assign stays as a new player has it. The web save
 * arrives as a parsed struct and is copied part by part, with its boosts and frames renumbered
 * through tables. The mobile save arrives as text: the plain fields are parsed from it as JSON,
 * while boosts and stars are picked out of the same text by searching for markers. Both ways share
 * AddBoost and its table.
 */
#include "game/player/document/OldFormats.h"

#include "base/Text.h"
#include "game/player/settings/SettingsController.h"

namespace game::player {
namespace {

// Pairs of old id and new id, so an old 14 becomes a 4. An old id that isn't listed has no
// successor, and AddBoost drops it.
constexpr std::pair<int, int> oldBoostsToNewBoosts[] = {{1, 1},  {6, 2},  {11, 3}, {14, 4}, {22, 5},
                                                        {28, 6}, {30, 7}, {31, 8}, {7, 9},  {10, 10}};

// Some frames came in three sizes.
constexpr std::pair<int, int> oldFramesToNewFrames[] = {{22, 1}, {23, 2},  {24, 3}, {26, 4}, {19, 5}, {20, 5}, {21, 5},
                                                        {16, 6}, {17, 6},  {18, 6}, {13, 7}, {14, 7}, {15, 7}, {10, 8},
                                                        {11, 8}, {12, 8},  {7, 9},  {8, 9},  {9, 9},  {4, 10}, {5, 10},
                                                        {6, 10}, {25, 11}, {1, 13}, {2, 13}, {3, 13}};

bool IsInfinityLivesBuffItem(int itemId) { return itemId >= 6 && itemId <= 13; }

// Appends without looking for an entry that is already there, so an old id given twice makes two
// entries.
void AddBoost(BoostData& boosts, int oldId, int count) {
    for (auto [from, to] : oldBoostsToNewBoosts)
        if (from == oldId) boosts.boosts.push_back({to, count});
}

// What is read of the old mobile game's save.
struct MobilePlayerOldData {
    struct Life {
        int tempMaxCount = 0, count = 0, lastAutoIncrementTime = 0;
        FIELDS(tempMaxCount, count, lastAutoIncrementTime)
    };
    struct UserVideoAds {
        int countWatched = 0, currentDay = 0;
        FIELDS(countWatched, currentDay)
    };
    struct Money {
        std::string currency2;  // the hard one, as a text
        FIELDS(currency2)
    };
    struct LevelStatistics {
        int currentLevel = 0;
        FIELDS(currentLevel)
    };
    Life life;
    UserVideoAds userVideoAds;
    Money money;
    LevelStatistics levelStatistics;
    int sessionID = 0, registerTime = 0;
    bool adsCanceled = false;
    FIELDS(life, userVideoAds, money, levelStatistics, sessionID, registerTime, adsCanceled)
};

// "1":2,"7":4 between its markers.
void ReadMobileBoosts(std::string_view oldData, BoostData& boosts) {
    // With "boosts":{"1":2,"7":4},"buffs" the list becomes 1:2,7:4 and gives boost 1 twice and
    // boost 9 four times. If either marker is missing, no boosts are added.
    constexpr std::string_view Begin = "\"boosts\":{", End = "},\"buffs\"";
    const size_t begin = oldData.find(Begin);
    if (begin == oldData.npos) return;
    oldData.remove_prefix(begin + Begin.size());
    // The text before the list is cut off by now, so this position is also the length of the list.
    const size_t end = oldData.find(End);
    if (end == oldData.npos) return;
    const std::string list = text::Replace(std::string(oldData.substr(0, end)), "\"", "");
    for (auto part : text::Split(list, ',')) {
        const auto halves = text::Split(part, ':');
        if (halves.size() != 2) continue;
        const auto id = text::ToNumber<int>(halves[0]), count = text::ToNumber<int>(halves[1]);
        // Asks whether both texts were numbers, not whether they differ from zero.
        if (id && count) AddBoost(boosts, *id, *count);
    }
}

// Takes the levels in the order in which the text has them, and sums their stars on the way.
void ReadMobileStars(std::string_view oldData, LevelData& levels) {
    constexpr std::string_view Mark = "\"bestStarCount\":";
    for (size_t at = oldData.find(Mark); at != oldData.npos; at = oldData.find(Mark, at)) {
        // Moving past the marker is also what makes the loop advance when the value is skipped
        // below.
        at += Mark.size();
        // The end of the text is checked first, because a marker may be the last thing in it. Only
        // one digit is read; a value that begins otherwise, such as null, adds no entry.
        if (at == oldData.size() || oldData[at] < '0' || oldData[at] > '9') continue;
        levels.stars.push_back(static_cast<uint32_t>(oldData[at] - '0'));
        levels.totalStars += levels.stars.back();
    }
}

}  // namespace

PlayerData ConverOldWebData(const WebPlayerOldData& oldData, const std::string& nickName) {
    PlayerData player;
    const auto& lives = oldData.lives;
    // The old maxTemp lives on as the bonus above the usual maximum; maxBase isn't taken over.
    player.lives = {.count = lives.count,
                    .lastAutoIncrementStamp = lives.lastAutoIncrementStamp,
                    .bonusLives = lives.maxTemp,
                    .hasReservedLife = lives.hasReservedLife};
    const auto& buffs = oldData.buffData.buffList;
    // The first matching buff in the list decides. Its end is reckoned in 64 bits and cut to what
    // an int holds: 2,000,000,000 + 200,000,000 is stored as 2,147,483,647. Without such a buff
    // the stamp stays 0.
    if (auto buff = std::ranges::find_if(buffs, IsInfinityLivesBuffItem, &WebPlayerOldData::Buff::itemId);
        buff != buffs.end())
        player.lives.infiniteLivesEndStamp =
            static_cast<int>(std::min<int64_t>(int64_t{buff->startStamp} + buff->duration, INT32_MAX));

    player.levels.isPlayingLevel = oldData.levels.isPlayingLevel;
    // The old game kept the last level completed, the new one keeps the level to play: 41 becomes
    // 42. A negative number counts as 0, since the cast would make it huge, and so gives level 1.
    player.levels.currentLevelOrder = static_cast<uint32_t>(std::max(0, oldData.levels.lastCompletedLevelOrder)) + 1;
    player.levels.totalStars = static_cast<uint32_t>(std::max(0, oldData.levels.totalStars));
    player.levels.stars = oldData.levels.completed;

    // A default document already has an entry for currency 1, which would otherwise stand beside
    // the old one.
    player.moneyData.currencyCounts.clear();
    for (auto& currency : oldData.moneyData.currencyCounts)
        player.moneyData.currencyCounts.push_back({currency.currencyId, currency.count});
    for (auto& boost : oldData.boostData.boosts) AddBoost(player.boostData, boost.boostId, boost.count);
    // Several old ids may lead to one new frame, as 19, 20 and 21 do to 5. Frames arrive unchosen,
    // whatever the old save had as its current one.
    for (int frame : oldData.frameData.list)
        for (auto [from, to] : oldFramesToNewFrames)
            if (from == frame) player.framesData.frames.push_back({to, false});

    player.meData.me.nickname = nickName;
    constexpr int LearnedInTheOldGame = 11;
    player.tutorialData.closedStepIds.push_back(LearnedInTheOldGame);
    // The old statues aren't copied, so none are left to clear.
    player.statuesData.statuesCleaned = true;
    return player;
}

// Kept apart from the conversion because these switches belong to the device and not to the
// document. The old volumes aren't used.
void SetOldWebSettings(const WebPlayerOldData::Settings& oldSettings, SettingsController& settings) {
    settings.SetMusicEnabled(oldSettings.musicEnabled);
    settings.SetSoundsEnabled(oldSettings.soundEnabled);
}

PlayerData ConvertOldMobileData(const std::string& oldData) {
    // Parsing comes first, so a text that isn't JSON throws before the marker searches see it.
    const auto old = FromJson<MobilePlayerOldData>(oldData);
    PlayerData player;
    player.lives = {.count = old.life.count,
                    .lastAutoIncrementStamp = old.life.lastAutoIncrementTime,
                    .bonusLives = old.life.tempMaxCount};
    ReadMobileBoosts(oldData, player.boostData);
    // The amount is a text that may have quotes of its own. If no number is left without them, the
    // default entry of 0 hard currency stays.
    if (auto hard = text::ToNumber<int>(text::Replace(old.money.currency2, "\"", "")))
        player.moneyData.currencyCounts = {{1, *hard}};
    player.advertismentData.adsCanceled = old.adsCanceled;
    player.advertismentData.countWatched = old.userVideoAds.countWatched;
    player.advertismentData.currentDay = old.userVideoAds.currentDay;
    player.sessionId = old.sessionID;
    player.registerStamp = old.registerTime;
    ReadMobileStars(oldData, player.levels);
    // Unlike the web save, this one already names the level to play, so nothing is added; 0 or
    // less becomes 1.
    player.levels.currentLevelOrder = static_cast<uint32_t>(std::max(1, old.levelStatistics.currentLevel));
    return player;
}

}  // namespace game::player
