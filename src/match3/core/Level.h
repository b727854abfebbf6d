#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "base/Ordered.h"
#include "base/Text.h"
#include "match3/core/M3Exception.h"

namespace match3 {

class BoardLevelMech;
class JsonLevelImporter;
class Replay;
struct GoalOfLevel;
struct MechDescriptor;

// What a level says about one mechanic. Without a block of its own it keeps the defaults.
class BaseLevelMech {
public:
    virtual ~BaseLevelMech() = default;
    int id = 0;
};

// A level as its file describes it: the data of every mechanic that it uses. One object serves level after level:
// Clear, Import, then the seed and the start boosts.
class BaseLevel {
public:
    virtual ~BaseLevel() = default;

    int RandomSeed = 0;
    // Recorded actions for the round to play; null: it records its own.
    std::shared_ptr<const Replay> ReplayForPlayback;
    BoardLevelMech* BoardMech = nullptr;

    void Import(const JsonLevelImporter& importer);
    virtual void Clear();

    bool IncludesMech(const MechDescriptor& descriptor) const;
    bool HasOptionalMech(int mechId) const { return _extraMechIds.contains(mechId); }

    template <class T>
    T* GetMech(bool nullAllowed = false) const {
        for (auto& mech : _mechs)
            if (T* found = dynamic_cast<T*>(mech.get())) return found;
        if (nullAllowed) return nullptr;
        throw M3Exception("level", "cant get mech item for: " + text::ClassName(typeid(T)));
    }
    template <class T>
    T* GetMech(int mechId) const {
        for (auto& mech : _mechs)
            if (mech->id == mechId) return &dynamic_cast<T&>(*mech);
        throw M3Exception("level", "cant get mech item for: " + text::ClassName(typeid(T)));
    }

private:
    std::vector<std::unique_ptr<BaseLevelMech>> _mechs;  // in the order of the registry
    OrderedSet<int> _extraMechIds;
};

class Level : public BaseLevel {
public:
    int levelId = 0;  // the level's id in the table of levels

    // The goals that decide the round, as windows show them.
    std::vector<GoalOfLevel> Goals() const;
    int GetTotalGoalTargetCount() const;
    void Clear() override;
};

}  // namespace match3
