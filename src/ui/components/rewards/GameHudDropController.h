#pragma once
#include <algorithm>
#include <functional>
#include <map>

#include "base/InstanceOf.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Tween.h"
#include "game/player/rewards/Drops.h"

namespace ui {

// Lets rewards fly to the counters that receive them: each thing in several icons, one after the other. The player has
// them already; what is shown grows with each landing.
class GameHudDropController final {
public:
    Life life;
    static constexpr float ANIM_DURATION = 0.68f;  // seconds of a flight; the icon vanishes half as long after it

    // The handler hears of each part as it lands, with the transaction that it belongs to.
    using Landing = std::function<void(const game::player::DropItem& part, int transactionId)>;
    GameHudDropController(engine::Object& uiUpperLayer, Landing onLanded);
    ~GameHudDropController();  // icons that still fly are gone, and don't land
    static GameHudDropController* Instance() { return InstanceOf<GameHudDropController>::Current(); }

    // Where things of a kind fly to, such as DropItem::BOOST_DROP, and where a currency does. Whoever registered last
    // gets them, as long as it is active: a window may take them while it is open.
    void RegisterReceiver(int priceType, engine::Object& receiver) { Register(_receivers[priceType], receiver); }
    void RegisterMoneyReceiver(int currencyId, engine::Object& receiver) {
        Register(_moneyReceivers[currencyId], receiver);
    }

    // Where a DropItem of that type and id flies to; null if nobody shows how many there are.
    engine::Object* ReceiverOf(int type, int id);

    // From points in the world, one for each group of the reward: all money, each boost, lives, minutes without loss of
    // lives; further groups start at the last point. Who shows a reward with counters of his own says which gets what,
    // as ReceiverOf does. The sequence ends when all have landed.
    using CounterOf = std::function<engine::Object*(const game::player::DropItem&)>;
    engine::Sequence ShowHudDrop(const game::player::Drops& drop, const std::vector<engine::Vec3>& fromPositions,
                                 int transactionId, int dropCountPerPart, const CounterOf& counterOf = {});
    void Land();  // lets all that is in the air arrive at once, since its counters move, go, or are covered

    // How many things each icon carries: so many that the keys fly in about ten icons. Minutes always do.
    static int TenthOf(const game::player::Drops& drop) { return TenthOf(drop.GetHard()); }
    static std::vector<int> GetParts(int dropCountPerPart, int fullCount);

private:
    using Receivers = std::vector<engine::Ref<engine::Object>>;
    static void Register(Receivers& receivers, engine::Object& receiver);
    static int TenthOf(int count) { return std::max(1, count / 10); }
    engine::Object& CreateHudDrop(const game::player::DropItem& part, engine::Vec3 from);
    static engine::Tween AnimateFlightTo(engine::Object& icon, engine::Vec3 position);
    void Jump(engine::Object& receiver);

    InstanceOf<GameHudDropController> _instance{this};
    engine::Ref<engine::Object> _uiUpperLayer;
    Landing _onLanded;
    std::map<int, Receivers> _receivers, _moneyReceivers;
    std::vector<engine::Ref<engine::Object>> _processingHudDrops;
    std::vector<engine::Tween> _flights;
    Subscriptions _cuts;
    engine::Tween _jump;  // the jump of the counter that got something last
};

}  // namespace ui
