#pragma once
#include <string>

#include "base/Event.h"
#include "base/InstanceOf.h"

// Analytics lie below the player and the round of which they tell. Each of these is implemented in the room that knows;
// where there is none, records keep their neutral values.
namespace services {

class GameEventData;
class LevelData;

class AnalyticsPlayer {
public:
    static AnalyticsPlayer* Instance() { return InstanceOf<AnalyticsPlayer>::Current(); }
    virtual ~AnalyticsPlayer() = default;

    virtual void Describe(GameEventData& record) const = 0;
    virtual void DescribeLevel(LevelData& record) const = 0;  // fills in what the player knows of the level

    virtual int SessionId() const = 0;
    virtual std::string MobileId() const = 0;  // empty until the server has greeted a new player
    // The player's public number, empty as long as the mobile id; that one is a login, and nothing for others.
    virtual std::string PublicId() const = 0;
    [[nodiscard]] virtual Subscription OnMobileIdChanged(std::function<void()> handler) = 0;
    virtual std::string PushToken() const = 0;
    virtual void SetPushToken(const std::string& token) = 0;
    virtual void SetConversionData(const std::string& adset, const std::string& campaign,
                                   const std::string& attribution) = 0;

private:
    InstanceOf<AnalyticsPlayer> _instance{this};
};

class AnalyticsRound {
public:
    static AnalyticsRound* Instance() { return InstanceOf<AnalyticsRound>::Current(); }
    virtual ~AnalyticsRound() = default;

    virtual void Describe(GameEventData& record) const = 0;
    virtual void DescribeLevel(LevelData& record) const = 0;

private:
    InstanceOf<AnalyticsRound> _instance{this};
};

}  // namespace services
