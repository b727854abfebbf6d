/*
 * Runs a round from loading to clearing. Load makes the mechs, loads the board before the others,
 * repeats the post-load until no mech is waiting, and then starts them by StartOrder; a failing
 * result ends it early. Update moves from one due time to the next, the earliest among the
 * timeline's tasks, the fixed mech update and the replay's recorded actions. Clear empties the
 * round again, which Load demands, and can't be called during an update.
 */
#include "match3/core/LevelRound.h"

#include <algorithm>
#include <stdexcept>

#include "base/Log.h"
#include "match3/core/Level.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/Replay.h"
#include "match3/core/Roles.h"
#include "match3/mechs/board/BoardMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"

namespace match3 {

LevelRound::LevelRound() : _mechApi(std::make_unique<match3::MechApi>(this)) {}

LevelRound::~LevelRound() {
    if (M3Exception::currentLevelRound == this) M3Exception::currentLevelRound = nullptr;
    // Clear throws during an update, and an exception that leaves a destructor ends the program,
    // so it is skipped then.
    if (!_isUpdating) Clear();  // its tiles go back to their pools
}

int LevelRound::Load(Level* level) {
    if (!_mechs.empty()) throw std::logic_error("a round must be cleared before it is loaded again");
    _replayController.Load(level);
    _randomSeed = level->RandomSeed;
    _mechApi->Random().SetSeed(_randomSeed);
    _nextRegularUpdatesTimeStamp = UPDATE_STEP_TIME;
    // On failure _inputMech is still null, so input is refused, while the mechs made so far stay
    // until Clear.
    if (int result = LoadLevel(level); result != LoadingResult::OK) return result;
    _inputMech = FindMech<InputMech>();
    _updatableMechs = GetMechsOfType<IUpdatableMech>();
    _mechApi->Start();
    StartMechs();
    return LoadingResult::OK;
}

int LevelRound::LoadLevel(Level* level) {
    for (const MechDescriptor& descriptor : M3::Mechs())
        if (level->IncludesMech(descriptor)) AddMech(descriptor);
    for (const MechDescriptor& descriptor : extraMechs) AddMech(descriptor);
    _mechApi->Load();
    auto* board = FindMech<BoardMech>();
    board->Load(level);
    for (auto& mech : _mechs)
        if (mech.get() != board) mech->Load(level);
    return PostLoad(level);
}

void LevelRound::AddMech(const MechDescriptor& descriptor) {
    _mechs.push_back(descriptor.CreateMech());
    _mechs.back()->Init(&descriptor, _mechApi.get());
}

int LevelRound::PostLoad(Level* level) {
    constexpr int MaxPasses = 100;
    size_t pending = _mechs.size();
    // A mech that isn't ready is asked again in the next pass. If the first of three waits for the
    // last, pass 0 finishes two and pass 1 the first. Mechs that wait for each other would loop
    // forever, hence the limit of 100 passes.
    for (int pass = 0; pending > 0; ++pass) {
        if (pass == MaxPasses) return LoadingResult::INFINITE_POST_LOAD_LOOP_DETECTED;
        logs::Info("Post Load Loop start...");
        for (auto& mech : _mechs) {
            if (mech->isPostLoaded) continue;
            const int result = mech->TryPostLoad(level);
            if (result == LoadingResult::NOT_READY) {
                logs::Info("Post Load skipped for mech: {}", mech->Name());
                continue;
            }
            if (result != LoadingResult::OK) return result;
            mech->isPostLoaded = true;
            --pending;
        }
    }
    return LoadingResult::OK;
}

void LevelRound::StartMechs() {
    std::vector<BaseMech*> mechs = GetMechsOfType<BaseMech>();
    // A stable sort, so that mechs with equal StartOrder start in the order in which they were
    // added.
    std::stable_sort(mechs.begin(), mechs.end(),
                     [](BaseMech* left, BaseMech* right) { return left->StartOrder() < right->StartOrder(); });
    for (BaseMech* mech : mechs) mech->Start();
}

void LevelRound::Clear() {
    if (_isUpdating) throw std::logic_error("a round can't be cleared from inside its own update");
    _replayController.Clear();
    _timeLine.Clear();
    for (auto& mech : _mechs) mech->Dispose();
    // These pointers don't own their mechs, so they are dropped before _mechs destroys them.
    _inputMech = nullptr;
    _updatableMechs.clear();
    _mechApi->Clear();
    _mechs.clear();
}

void LevelRound::Update(int deltaTime) {
    if (deltaTime < 1) return;
    // The destructor resets the flag even when a mech or task throws, so the round can still be
    // cleared afterwards.
    struct Updating {
        bool& flag;
        explicit Updating(bool& flag) : flag(flag) { flag = true; }
        ~Updating() { flag = false; }
    } updating(_isUpdating);
    const int targetTime = PassedTime() + deltaTime;
    // From time 0, Update(25) with a task due at 13 stops at 10, 13 and 20 and ends at 25; the
    // mech update at 30 waits for a later call.
    for (;;) {
        const int taskStamp = _timeLine.GetNearestTaskTimeStamp();
        const int regularStamp = _nextRegularUpdatesTimeStamp;
        const int playbackStamp = _replayController.GetNearestPlaybackActionTimeStamp();
        const int currentStamp = std::min({taskStamp, regularStamp, playbackStamp});
        if (currentStamp > targetTime) break;
        _timeLine.SetPassedTime(currentStamp);
        // At one time the order is fixed: tasks, mech updates, recorded actions. Recorded actions
        // come last because a player's action, made between updates, also finds all work of its
        // time done.
        if (taskStamp == currentStamp) _timeLine.ExecuteNearestTasks();
        if (regularStamp == currentStamp) {
            for (IUpdatableMech* mech : _updatableMechs) mech->Update(UPDATE_STEP_TIME);
            _nextRegularUpdatesTimeStamp += UPDATE_STEP_TIME;
        }
        if (playbackStamp == currentStamp) _replayController.TriggerNearestPlaybackActions(_inputMech);
    }
    _timeLine.SetPassedTime(targetTime);
}

bool LevelRound::TryTriggerInputAction(std::shared_ptr<BaseInputAction> action) {
    return _inputMech && _inputMech->TryTriggerAction(std::move(action));
}

bool LevelRound::TryTriggerInputAction(int plainActionId) {
    return TryTriggerInputAction(std::make_shared<PlainAction>(plainActionId));
}

void LevelRound::GetReplay(Replay& outputReplay) const { _replayController.GetReplay(outputReplay, _inputMech); }

std::string LevelRound::GetEncodedReplay() const {
    Replay replay;
    GetReplay(replay);
    return EncodeReplay(replay);
}

std::string LevelRound::GetReplayDebugInfo() const {
    Replay replay;
    GetReplay(replay);
    return replay.GetDebugInfo();
}

bool LevelRound::WasAssisted() const { return _mechApi->AssistActionWasUsed(); }
bool LevelRound::WasFreeAssisted() const { return _mechApi->FreeAssistActionWasUsed(); }

}  // namespace match3
