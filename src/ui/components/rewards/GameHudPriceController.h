#pragma once
#include <functional>

#include "base/InstanceOf.h"
#include "engine/motion/Tween.h"
#include "game/player/rewards/Price.h"

namespace ui {

// The way back of GameHudDropController: what the player pays leaves the counters in several icons, and flies to what
// it pays for. It has been taken already; what is shown shrinks with each landing.
class GameHudPriceController final {
public:
    Life life;
    static constexpr float ANIM_DURATION = 0.8f;

    using Landing = std::function<void(const game::player::PriceItem& part, int transactionId)>;
    GameHudPriceController(engine::Object& uiUpperLayer, Landing onLanded);
    ~GameHudPriceController();
    static GameHudPriceController* Instance() { return InstanceOf<GameHudPriceController>::Current(); }

    // Lets the price fly to a point in the world. The sequence ends when all icons have landed.
    engine::Sequence ApplyHudPrice(const game::player::Price& price, engine::Vec3 toPosition, int transactionId,
                                   int priceCountPerPart);

private:
    engine::Object& CreateHudPrice(const game::player::PriceItem& part, engine::Vec3 from);
    static engine::Tween AnimateFlightTo(engine::Object& icon, engine::Vec3 position);

    InstanceOf<GameHudPriceController> _instance{this};
    engine::Ref<engine::Object> _uiUpperLayer;
    Landing _onLanded;
    std::vector<engine::Ref<engine::Object>> _processingHudPrices;
};

}  // namespace ui
