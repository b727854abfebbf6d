#pragma once
#include <memory>
#include <string>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/LevelRoundTimeLine.h"
#include "match3/core/M3.h"
#include "match3/core/ReplayController.h"

namespace match3 {

class BaseInputAction;
class IUpdatableMech;
class InputMech;
class Level;
class MechApi;
class Replay;

class ILevelRoundListener {
public:
    virtual void OnLevelRoundReplayPlaybackStarted() = 0;  // called while the round loads
    // All recorded actions have been played: from now on the player plays.
    virtual void OnLevelRoundReplayPlaybackFinished() = 0;

protected:
    ~ILevelRoundListener() = default;
};

// One played level. Model time runs in milliseconds, in fixed steps of 10 between which tasks and recorded actions have
// their exact times: the same level, seed and timed actions give the same round, however the time is passed in.
class LevelRound {
public:
    static constexpr int UPDATE_STEP_TIME = 10;

    LevelRound();
    ~LevelRound();
    LevelRound(const LevelRound&) = delete;
    LevelRound& operator=(const LevelRound&) = delete;

    ILevelRoundListener* listener = nullptr;
    std::vector<MechDescriptor> extraMechs;  // beside those of the level: for tools and tests

    // Gives a LoadingResult. Whatever it is, and after an exception, Clear comes before the next Load.
    int Load(Level* level);
    void Clear();
    void Update(int deltaTime);  // milliseconds
    // Between updates; false: refused.
    bool TryTriggerInputAction(std::shared_ptr<BaseInputAction> action);
    bool TryTriggerInputAction(int plainActionId);  // an action that has no parameters, by its id

    int RandomSeed() const { return _randomSeed; }
    int PassedTime() const { return _timeLine.PassedTime(); }
    match3::MechApi* MechApi() const { return _mechApi.get(); }

    void GetReplay(Replay& outputReplay) const;
    std::string GetEncodedReplay() const;
    std::string GetReplayDebugInfo() const;  // the round's actions so far as people read them, a line each
    bool IsReplayPlaybackMode() const { return _replayController.IsPlaybackMode(); }

    // Whether a booster, a start boost or a rescue has helped the player; bought turns alone don't count.
    bool WasAssisted() const;
    bool WasFreeAssisted() const;

    template <class T>
    T* FindMech() const {
        for (auto& mech : _mechs)
            if (T* found = dynamic_cast<T*>(mech.get())) return found;
        return nullptr;
    }
    template <class T>
    T* FindMech(int mechId) const {
        for (auto& mech : _mechs)
            if (mech->Id() == mechId)
                if (T* found = dynamic_cast<T*>(mech.get())) return found;
        return nullptr;
    }
    template <class T>
    bool HasMech() const {
        return FindMech<T>() != nullptr;
    }
    bool HasMech(int mechId) const { return FindMech<BaseMech>(mechId) != nullptr; }
    template <class T>
    std::vector<T*> GetMechsOfType() const {
        std::vector<T*> found;
        for (auto& mech : _mechs)
            if (T* one = dynamic_cast<T*>(mech.get())) found.push_back(one);
        return found;
    }

private:
    friend class match3::MechApi;
    int LoadLevel(Level* level);
    void AddMech(const MechDescriptor& descriptor);
    int PostLoad(Level* level);
    void StartMechs();

    LevelRoundTimeLine _timeLine;
    std::vector<std::unique_ptr<BaseMech>> _mechs;  // the round's mechs, in the order of the registry
    std::unique_ptr<match3::MechApi> _mechApi;
    std::vector<IUpdatableMech*> _updatableMechs;
    InputMech* _inputMech = nullptr;
    ReplayController _replayController{this};
    int _randomSeed = 0;
    int _nextRegularUpdatesTimeStamp = 0;
    bool _isUpdating = false;
};

}  // namespace match3
