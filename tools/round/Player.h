#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "bot/Bot.h"
#include "bot/Elements.h"
#include "bot/Referee.h"
#include "match3/core/Level.h"
#include "match3/core/LevelRound.h"
#include "match3/core/MechApi.h"
#include "match3/core/Replay.h"
#include "match3/core/StartBoostId.h"
#include "match3/mechs/magictime/MagicTimeMech.h"

// What `round` is asked for on its command line.
struct Arguments {
    std::string level;                                 // the level's text
    std::vector<std::filesystem::path> furtherLevels;  // further levels, which are only judged
    int seed = 1;
    int frame = 16;
    std::string replay;
    std::vector<match3::StartBoostId> startBoosts;
    std::vector<match3::InputActionLogItem> actions;
    std::optional<Bot::Style> bot;
    int judgedRounds = 0;
    std::vector<int> turnCosts;  // what magic time's tiles cost in turns; empty: the model's own costs
    std::vector<match3::MechDescriptor> extraMechs;
    bool printsFalls = false;
    bool restoresBoard = false;
};

// Plays a round and writes down what it tells.
class Player : Referee, match3::IMechApiListener, match3::IMagicTimeMechListener {
public:
    explicit Player(const Arguments& arguments);
    void Run();

private:
    void LoadReplay(const std::string& text);
    bool TryTrigger(const std::shared_ptr<match3::BaseInputAction>& action);
    void TriggerActionsDue();
    bool LetBotAct();
    void RestoreBoard();

    void PrintBoard() const;
    void PrintFall() const;
    std::vector<std::string> DrawBoard() const;
    void OnSystemBecomeStable() override;
    void OnSystemBecomeUnstable() override {}
    void OnAsked() override;

    // What magic time asks, if its costs are given.
    int GetTurnsCostForBoostTileMech(match3::IMagicTimeBlowTileMech* mech) override;
    void OnMagicTimePhase1Started() override {}
    void OnMagicTimePhase2Started() override {}
    void OnMagicTimePhase3Started() override {}
    void OnMagicTimePhase3Ended() override {}
    void OnSpawnTileGenerated(match3::BoardCell*) override {}
    void OnTileSpawnedInCell(match3::Tile*, match3::BoardCell*) override {}
    void OnBoostTileTrigger(match3::Tile*, match3::IMagicTimeBlowTileMech*) override {}
    void OnEndCalled() override {}

    const Arguments& _arguments;
    match3::Level _level;
    match3::LevelRound _round;
    match3::MechApi* _api = _round.MechApi();
    std::optional<Elements> _elements;  // prints board elements; there once the round has loaded
    std::optional<Bot> _bot;
    size_t _nextAction = 0;

    size_t _restoredActionCount = 0;
    // The generator as it was before a restore; kept until the rest that follows.
    std::optional<match3::M3Randomizer> _randomBeforeRestore;
};
