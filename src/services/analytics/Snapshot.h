#pragma once
#include "base/InstanceOf.h"

// Records lie below the player and the round of which they tell. Each of these is implemented in the room that knows;
// where there is none, records keep their neutral values.
namespace services {

class GameEventData;
class LevelData;

class PlayerSnapshot {
public:
    static PlayerSnapshot* Instance() { return InstanceOf<PlayerSnapshot>::Current(); }
    virtual ~PlayerSnapshot() = default;

    virtual void Describe(GameEventData& record) const = 0;
    virtual void DescribeLevel(LevelData& record) const = 0;  // as far as it's the player's

private:
    InstanceOf<PlayerSnapshot> _instance{this};
};

class RoundSnapshot {
public:
    static RoundSnapshot* Instance() { return InstanceOf<RoundSnapshot>::Current(); }
    virtual ~RoundSnapshot() = default;

    virtual void Describe(GameEventData& record) const = 0;
    virtual void DescribeLevel(LevelData& record) const = 0;

private:
    InstanceOf<RoundSnapshot> _instance{this};
};

}  // namespace services
