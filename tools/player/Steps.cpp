#include "player/Steps.h"

#include <csignal>
#include <functional>

#include "base/Text.h"
#include "core/util/TimeUtil.h"
#include "game/library/map/LevelLibrary.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/DailyController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/resources/PriceController.h"

using namespace game::player;
using game::library::EChestType;

namespace {

// The numbers behind a step's name: "win:3:12".
struct Numbers : std::vector<int> {
    int At(size_t place, int otherwise) const { return place < size() ? (*this)[place] : otherwise; }
};
using Refusal = std::string;

Refusal BeginLevel(Player& player, int levelId) {
    const auto level = game::library::LevelLibrary::Instance()->GetItem(levelId);
    if (!level) throw Failure(fmt::format("there is no level with the id {}", levelId));
    if (!player.Levels()->IsAvailable(levelId)) return "this level can't be played yet";
    if (!player.CanStartLevel())
        return fmt::format("no life is left: the next one comes in {} s", player.Lives()->GetTimeToAutoIncrement());
    player.StartLevel(*level);
    return {};
}

Refusal PlayLevel(Player& player, const game::shared::LevelResult& result, int levelId) {
    Refusal refusal = BeginLevel(player, levelId);
    if (refusal.empty()) player.FinishLevel(result);
    return refusal;
}

Refusal LeaveLevel(Player& player) {
    if (!player.Levels()->IsPlayingLevel()) return "no level is begun";
    player.AbortLevel();
    return {};
}

Refusal TakeChests(Player& player, EChestType type) {
    ChestsController& chests = *player.Chests();
    if (!chests.CanTakeDrop(type)) return "no chest is full";
    player.Drop()->ApplyInstantDrop(Drops(chests.GetDropForChests(type)));
    chests.SetTakeChest(type);
    return {};
}

Refusal TakeDaily(Player& player) {
    bool canShow = false;
    player.Daily()->CanShowDaily([&](bool can) { canShow = can; });
    if (!canShow) return "there is no more today";
    player.Drop()->ApplyInstantDrop(Drops(player.Daily()->GetCurrentDrop()));
    player.Daily()->PickupBonus();
    return {};
}

Refusal TakeStatue(Player& player) {
    const auto statue = player.Statues()->GetStatueLibItemForPanel();
    if (!statue || !player.Statues()->IsCollected(statue->id)) return "no statue waits";
    player.Drop()->ApplyInstantDrop(Drops(statue->drop));
    player.Statues()->ApplyDrop(statue->id);
    return {};
}

Refusal Pay(Player& player, int keys) {
    Price price;
    price.moneyPriceItems = {MoneyPriceItem(1, keys)};
    if (!player.Price()->CheckCanPayPrice(price)) return "there are too few keys";
    player.Price()->PayInstantPrice(price);
    return {};
}

using Action = std::function<Refusal(Game&, const Numbers&)>;
struct Step {
    const char *name, *numbers, *help;
    Action take;
};

// What a step does to the player, with or without its numbers. Without a result it is never refused.
template <class F>
Action Do(F action) {
    return [action](Game& game, const Numbers& numbers) -> Refusal {
        auto act = [&] {
            if constexpr (std::is_invocable_v<F, Player&>)
                return action(game.Player());
            else
                return action(game.Player(), numbers);
        };
        if constexpr (std::is_void_v<decltype(act())>)
            return act(), "";
        else
            return act();
    };
}

int LevelOf(Player& player, const Numbers& numbers, size_t place) {
    return numbers.At(place, player.Levels()->CurrentLevelId());
}

void SetLevel(Player& player, const Numbers& numbers) {
    const int level = std::clamp(numbers.at(0), 1, 100'000);
    player.SetLevel(static_cast<uint32_t>(level - 1), numbers.At(1, 0));
}

void Kill() {
    std::fflush(stdout);
    std::raise(SIGKILL);
}

const Step Steps[] = {
    {"win", "[:STARS[:ID]]", "wins the current level, or that with the id; 3 stars unless given",
     Do([](Player& player, const Numbers& numbers) {
         return PlayLevel(player, {.isVictory = true, .starsAquaired = numbers.At(0, 3)}, LevelOf(player, numbers, 1));
     })},
    {"lose", "[:ID]", "loses one",
     Do([](Player& player, const Numbers& numbers) { return PlayLevel(player, {}, LevelOf(player, numbers, 0)); })},
    {"begin", "[:ID]", "begins one and stays in it",
     Do([](Player& player, const Numbers& numbers) { return BeginLevel(player, LevelOf(player, numbers, 0)); })},
    {"leave", "", "gives the begun one up", Do(LeaveLevel)},
    {"stars-chest", "", "takes all chests that stars have filled",
     Do([](Player& player) { return TakeChests(player, EChestType::stars); })},
    {"level-chest", "", "takes all that waited at levels",
     Do([](Player& player) { return TakeChests(player, EChestType::levelProgress); })},
    {"daily", "", "takes the daily bonus", Do(TakeDaily)},
    {"statue", "", "takes the reward of a finished statue", Do(TakeStatue)},
    {"pay", ":KEYS", "pays so many keys",
     Do([](Player& player, const Numbers& numbers) { return Pay(player, numbers.at(0)); })},
    {"start", "", "ends the game and starts it again; the first step of all",
     [](Game& game, auto&) { return game.Start(), ""; }},
    {"kill", "", "ends it as hard as it can be done", Do([](Player&) { Kill(); })},
    {"level", ":NUMBER[:STARS]", "(developers) has won all levels before that one", Do(SetLevel)},
    {"keys", ":COUNT", "(developers) has so many more keys",
     Do([](Player& player, const Numbers& numbers) { player.Money()->ChangeMoneyDatas(1, numbers.at(0)); })},
    {"lives", ":COUNT", "(developers) has so many more lives",
     Do([](Player& player, const Numbers& numbers) { player.Lives()->ChangeLiveDatas(numbers.at(0)); })},
    {"ahead", ":SECONDS", "(developers) is ahead of the clock",
     Do([](Player& player, const Numbers& numbers) { player.AddTimeHack(numbers.at(0)); })},
    {"next-day", "", "(developers) goes to the next daily bonus",
     Do([](Player& player) { player.Daily()->SetNextDayFromHud(); })},
    {"day", ":INDEX", "(developers) goes to that one, from 0",
     Do([](Player& player, const Numbers& numbers) { player.Daily()->SetDayFromHud(numbers.at(0)); })},
    {"first-day", "", "(developers) begins with the first week",
     Do([](Player& player) { player.Daily()->ResetBonusFromHud(); })},
    {"learned", ":ID", "(developers) has done a step of the tutorial",
     Do([](Player& player, const Numbers& numbers) { player.Tutorial()->CloseStep(numbers.at(0)); })},
    {"unlearned", ":ID", "(developers) hasn't",
     Do([](Player& player, const Numbers& numbers) { player.Tutorial()->OpenStepForDebug(numbers.at(0)); })},
    {"new", "", "(developers) hasn't done any", Do([](Player& player) { player.Tutorial()->ClearAllDataForDebug(); })},
};

int64_t ReadTime(std::string_view text) {
    using core::TimeUtil;
    constexpr std::pair<char, int> Units[] = {{'s', 1},
                                              {'m', TimeUtil::SECONDS_PER_MINUTE},
                                              {'h', TimeUtil::SECONDS_PER_HOUR},
                                              {'d', TimeUtil::SECONDS_PER_DAY}};
    for (auto [letter, seconds] : Units)
        if (text.ends_with(letter))
            if (auto count = text::ToNumber<int>(text.substr(0, text.size() - 1)); count && *count >= 0)
                return int64_t{*count} * seconds;
    throw Failure(fmt::format("\"{}\" isn't a time such as 20m", text));
}

Numbers ReadNumbers(std::string_view text) {
    Numbers numbers;
    for (auto part : text::Split(text, ':')) {
        auto number = text::ToNumber<int>(part);
        if (!number) throw Failure(fmt::format("\"{}\" isn't a number", part));
        numbers.push_back(*number);
    }
    return numbers;
}

}  // namespace

std::string TakeStep(Game& game, std::string_view text) {
    const size_t colon = text.find(':');
    const std::string_view name = text.substr(0, colon), rest = colon == text.npos ? "" : text.substr(colon + 1);
    if (name == "wait") return game.Wait(ReadTime(rest)), "";
    auto step = std::ranges::find(Steps, name, [](auto& known) { return std::string_view(known.name); });
    if (step == std::end(Steps)) throw Failure(fmt::format("what is {}? See --help", text));
    const Numbers numbers = rest.empty() ? Numbers() : ReadNumbers(rest);
    if (numbers.empty() && step->numbers[0] == ':') throw Failure(fmt::format("{} wants {}", name, step->numbers + 1));
    return step->take(game, numbers);
}

std::string StepsHelp() {
    std::string help = fmt::format("  {:24}{}\n", "wait:TIME", "90s, 20m, 5h or 3d");
    for (auto& step : Steps) help += fmt::format("  {:24}{}\n", std::string(step.name) + step.numbers, step.help);
    return help;
}
