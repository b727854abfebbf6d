/*
 * Splits a reward into parts and sends an icon for each from its starting point to the counter
 * that shows it. Counters register themselves; ShowHudDrop looks them up, builds the staggered
 * flights, and each landing destroys its icon, makes the counter jump and reports the part to the
 * landing handler. Flights are remembered so that Land can finish them early, and icons so that
 * the destructor can remove them.
 */
#include "ui/components/rewards/GameHudDropController.h"

#include "game/assets/GameAssetsController.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/WindowManager.h"

namespace ui {

using engine::Ease;
using game::player::DropItem;

GameHudDropController::GameHudDropController(engine::Object& uiUpperLayer, Landing onLanded)
    : _uiUpperLayer(&uiUpperLayer), _onLanded(std::move(onLanded)) {
    // A flight's target is fixed at its start, so it is ended when the screen turns or a window
    // opens over the counters.
    _cuts += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](engine::Orientation) { Land(); });
    _cuts += WindowManager::Instance()->OnWindowOpeningEvent.Add([this](BaseWindow&) { Land(); });
}

GameHudDropController::~GameHudDropController() {
    for (const auto& icon : _processingHudDrops)
        if (icon) Destroy(icon.Get());
}

// ---- What flies where

std::vector<int> GameHudDropController::GetParts(int dropCountPerPart, int fullCount) {
    std::vector<int> parts;
    // 25 by 10 gives 10, 10, 5, and 20 by 10 gives 10, 10 with no empty rest. A count of 0 still
    // gives one part. The part size must be above zero, or the loop wouldn't end.
    for (; fullCount > dropCountPerPart; fullCount -= dropCountPerPart) parts.push_back(dropCountPerPart);
    parts.push_back(fullCount);
    return parts;
}

void GameHudDropController::Register(Receivers& receivers, engine::Object& receiver) {
    // Registering again moves a counter to the end of the list, where it is preferred. Counters
    // that are gone are dropped on the way.
    std::erase_if(receivers, [&](const auto& other) { return !other || other.Get() == &receiver; });
    receivers.emplace_back(&receiver);
}

engine::Object* GameHudDropController::ReceiverOf(int type, int id) {
    // Endless lives have no counter list of their own; they go to the one for lives.
    const int kind = type == DropItem::INFINITE_LIVES_DROP ? DropItem::LIVES_DROP : type;
    Receivers& receivers = kind == DropItem::CURRENCY_DROP ? _moneyReceivers[id] : _receivers[kind];
    // Has to come before the search, which calls Active() on each entry.
    std::erase(receivers, nullptr);
    const auto last = std::find_if(receivers.rbegin(), receivers.rend(), [](const auto& one) { return one->Active(); });
    return last == receivers.rend() ? nullptr : last->Get();
}

// ---- The flights

engine::Sequence GameHudDropController::ShowHudDrop(const game::player::Drops& drop,
                                                    const std::vector<engine::Vec3>& fromPositions, int transactionId,
                                                    int dropCountPerPart, const CounterOf& counterOf) {
    constexpr float INTERVAL = 0.1f;
    engine::Sequence flights;
    float start = 0;
    size_t group = 0;
    auto fly = [&](const DropItem& item) {
        // There must be at least one position, since the index is only clamped to the last.
        const engine::Vec3 from = fromPositions[std::min(group, fromPositions.size() - 1)];
        const engine::Ref<engine::Object> receiver = counterOf ? counterOf(item) : ReceiverOf(item.type, item.id);
        // 240 minutes fly as ten icons of 24, while 5 minutes fly as five icons of 1.
        const int each = item.type == DropItem::INFINITE_LIVES_DROP ? TenthOf(item.value) : dropCountPerPart;
        for (const int count : GetParts(each, item.value)) {
            DropItem part = item;
            part.value = count;
            if (!receiver) {  // nobody shows it
                // Reported at once, before any flight has begun, and without using up a place in
                // the stagger.
                _onLanded(part, transactionId);
                continue;
            }
            const engine::Ref<engine::Object> icon = &CreateHudDrop(part, from);
            engine::Sequence flight;
            flight.Append(AnimateFlightTo(*icon, receiver->transform.WorldPosition()));
            flight.AppendCall(While(this, [this, icon, receiver, part, transactionId] {
                // An icon destroyed in the air doesn't land. A counter that has gone only misses
                // its jump; the part is still reported.
                if (!icon) return;
                Destroy(icon.Get());
                if (receiver) Jump(*receiver);
                _onLanded(part, transactionId);
            }));
            flights.Insert(start, flight);
            // Runs on across all groups, so icons leave 0.1 seconds apart even where the reward
            // changes from money to boosts.
            start += INTERVAL;
        }
    };
    for (const DropItem& item : drop.money) fly(item);
    // All currencies share one starting point. Groups that are absent use none, so the positions
    // must list only those that are there.
    if (!drop.money.empty()) ++group;
    for (const DropItem& item : drop.boosts) {
        if (item.value < 1) continue;
        fly(item);
        ++group;
    }
    for (const DropItem* item : {&drop.lives, &drop.infiniteLives}) {
        if (item->value < 1) continue;
        fly(*item);
        ++group;
    }
    std::erase_if(_flights, [](const engine::Tween& flight) { return flight.IsCompleted(); });
    _flights.push_back(flights);
    return flights;
}

void GameHudDropController::Land() {
    // The list is emptied first, so that a landing handler may start new flights without changing
    // the list being walked.
    for (engine::Tween& flight : std::exchange(_flights, {})) flight.Complete();
}

static const char* RaysOf(int type) {
    return type == DropItem::CURRENCY_DROP ? "MoneyRays" : type == DropItem::BOOST_DROP ? "BoostRays" : "HeartRays";
}

engine::Object& GameHudDropController::CreateHudDrop(const DropItem& part, engine::Vec3 from) {
    engine::Object& icon =
        *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject("HudDrop", _uiUpperLayer.Get());
    // Landed icons have left empty references, which are cleared here so that the list doesn't
    // grow.
    std::erase_if(_processingHudDrops, [](const auto& landed) { return !landed; });
    _processingHudDrops.emplace_back(&icon);
    icon.Find("Icon")->Get<engine::Picture>()->SetSprite(part.GetPreview(DropItem::PreviewSize::Normal));
    icon.Find(RaysOf(part.type))->SetActive(true);
    icon.transform.SetWorldPosition(from);
    return icon;
}

engine::Tween GameHudDropController::AnimateFlightTo(engine::Object& icon, engine::Vec3 position) {
    // With a quarter of 0.17 seconds the icon rests for one quarter, then moves until 0.68. It
    // swells until 0.34 and shrinks until 1.02, which is when the landing is reported.
    constexpr float quarter = ANIM_DURATION / 4;
    const engine::Vec2 target = icon.Parent()->transform.WorldToLocal(position.xy());
    engine::Sequence flight;
    flight.Insert(quarter, ScaleTo(icon, 1.1f, quarter).SetEase(Ease::InBack));
    flight.Insert(2 * quarter, ScaleTo(icon, 0, ANIM_DURATION));
    // The two axes ease differently, which bends the path into a curve.
    flight.Insert(quarter, MoveXTo(icon, target.x, 3 * quarter).SetEase(Ease::InSine));
    flight.Insert(quarter, MoveYTo(icon, target.y, 3 * quarter).SetEase(Ease::OutQuad));
    return flight;
}

// Small and large ones by the same length; the next thing lands when it is over.
void GameHudDropController::Jump(engine::Object& receiver) {
    constexpr float LENGTH = 34, UP = 0.03f, DOWN = 0.07f;
    // Finishing the former jump brings its counter back to scale 1; cut off halfway, it would stay
    // enlarged.
    _jump.Complete();
    engine::Sequence jump;
    // A counter 170 wide grows to 1.2 and one 340 wide to 1.1: both become 34 wider.
    jump.Append(ScaleTo(receiver, 1 + LENGTH / engine::Rectangle::Of(receiver)->Size().x, UP));
    jump.Append(ScaleTo(receiver, 1, DOWN));
    _jump = jump;
}

}  // namespace ui
