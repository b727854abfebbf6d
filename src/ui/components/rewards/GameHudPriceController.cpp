/*
 * Splits a paid price into icons that leave their counters one after another and land at a given
 * point. ApplyHudPrice asks GameHudDropController where a currency is shown and how to cut its
 * amount, makes the icons at once, and staggers their flights in one sequence. A landing destroys
 * its icon and reports the part through _onLanded. Icons in the air are listed in
 * _processingHudPrices, from which the destructor removes them.
 */
#include "ui/components/rewards/GameHudPriceController.h"

#include "engine/canvas/Picture.h"
#include "game/assets/GameAssetsController.h"
#include "ui/components/rewards/GameHudDropController.h"

namespace ui {

using engine::Ease;
using game::player::PriceItem;

GameHudPriceController::GameHudPriceController(engine::Object& uiUpperLayer, Landing onLanded)
    : _uiUpperLayer(&uiUpperLayer), _onLanded(std::move(onLanded)) {}

GameHudPriceController::~GameHudPriceController() {
    for (const auto& icon : _processingHudPrices)
        if (icon) Destroy(icon.Get());
}

engine::Sequence GameHudPriceController::ApplyHudPrice(const game::player::Price& price, engine::Vec3 toPosition,
                                                       int transactionId, int priceCountPerPart) {
    constexpr float INTERVAL = 0.1f;
    std::vector<PriceItem> items = price.moneyPriceItems;
    if (price.lives.value > 0) items.push_back(price.lives);
    engine::Sequence flights;
    float start = 0;
    for (PriceItem part : items) {
        const engine::Object* counter = GameHudDropController::Instance()->ReceiverOf(part.type, part.id);
        for (const int count : GameHudDropController::GetParts(priceCountPerPart, part.value)) {
            part.value = count;
            // Without a counter there is no place to start from, so the part is reported before
            // this method returns, and takes no slot in the stagger.
            if (!counter) {  // nobody shows it
                _onLanded(part, transactionId);
                continue;
            }
            const engine::Ref<engine::Object> icon = &CreateHudPrice(part, counter->transform.WorldPosition());
            engine::Sequence flight;
            flight.Append(AnimateFlightTo(*icon, toPosition));
            flight.AppendCall(While(this, [this, icon, part, transactionId] {
                if (!icon) return;
                Destroy(icon.Get());
                _onLanded(part, transactionId);
            }));
            // Flights overlap, and `start` runs on across currencies: three icons set off at 0,
            // 0.1 and 0.2 seconds, and the last lands at 1.0.
            flights.Insert(start, flight);
            start += INTERVAL;
        }
    }
    return flights;
}

// A reward's icon without its rays.
engine::Object& GameHudPriceController::CreateHudPrice(const PriceItem& part, engine::Vec3 from) {
    engine::Object& icon =
        *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject("HudDrop", _uiUpperLayer.Get());
    // Icons that have landed compare equal to null here; dropping them keeps the list from growing
    // with each payment.
    std::erase(_processingHudPrices, nullptr);
    _processingHudPrices.emplace_back(&icon);
    icon.Find("Icon")->Get<engine::Picture>()->SetSprite(part.GetPreview());
    icon.transform.SetWorldPosition(from);
    return icon;
}

engine::Tween GameHudPriceController::AnimateFlightTo(engine::Object& icon, engine::Vec3 position) {
    constexpr float quarter = ANIM_DURATION / 4;
    const engine::Vec2 target = icon.Parent()->transform.WorldToLocal(position.xy());
    engine::Sequence flight;
    // The icon swells in place for 0.2 seconds, then shrinks while it moves for 0.6. The different
    // easing of x and y bends its way.
    flight.Insert(0, ScaleTo(icon, 1.1f, quarter).SetEase(Ease::InBack));
    flight.Insert(quarter, ScaleTo(icon, 0.8f, 3 * quarter));
    flight.Insert(quarter, MoveXTo(icon, target.x, 3 * quarter).SetEase(Ease::InSine));
    flight.Insert(quarter, MoveYTo(icon, target.y, 3 * quarter).SetEase(Ease::InBack));
    return flight;
}

}  // namespace ui
