/*
 * Keeps count of the stars and levels that fill chests, and draws what full chests hold. Star
 * changes arrive through a subscription to the level controller and add up in the document's
 * ChestsData until SetTakeChest pays with them. Level chests need no counter: the milestones are
 * compared with the current level and with the last one taken. ReloadData must set the document
 * before Init, which subscribes and works out the milestones.
 */
#include "game/player/progress/ChestsController.h"

#include "base/Text.h"
#include "engine/Random.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"

namespace game::player {

using library::ChestsLibItem;
using library::ChestsLibrary;

static library::Row<ChestsLibItem> Chest(library::EChestType type) {
    return ChestsLibrary::Instance()->GetItemByType(type);
}
// At least 1 here and in LevelsForOne: the star count is divided by this one, and the loop over
// milestones steps by the other and would never end with 0.
static int StarsForOne() { return std::max(1, Chest(library::EChestType::stars)->type.rating); }
static int LevelsForOne() { return std::max(1, Chest(library::EChestType::levelProgress)->type.count); }

bool ChestsController::CanShowByTargeting(EChestType chestType) const {
    return Player::Instance()->CheckTargeting(Chest(chestType)->targeting);
}

// The current level plays no part: a chest that still lies ahead is enough.
bool ChestsController::CanShowForLevelProgressChest() const {
    return CanShowByTargeting(EChestType::levelProgress) && std::ranges::any_of(_milestones, [this](int order) {
               return order > _chestsData->lastLevelProgressChestGet;
           });
}

int ChestsController::CanTakeStarsChestsCount() const {
    constexpr int MostAtOnce = 1000;  // only a damaged document has more: each is drawn by itself
    // With 65 stars and 30 for a chest, two are full.
    return std::min(_chestsData->newStarsGet / StarsForOne(), MostAtOnce);
}

int ChestsController::CanTakeLevelProgressChestsCount() const {
    const int current = Player::Instance()->Levels()->CurrentLevelOrder();
    // A chest opens only when its level is behind the player: the one at level 20 counts from
    // level 21 on.
    return static_cast<int>(std::ranges::count_if(
        _milestones, [&](int order) { return order > _chestsData->lastLevelProgressChestGet && order < current; }));
}

int ChestsController::CountToTake(EChestType chestType) const {
    switch (chestType) {
        case EChestType::stars: return CanTakeStarsChestsCount();
        case EChestType::levelProgress: return CanTakeLevelProgressChestsCount();
        default: return 0;
    }
}

std::vector<shared::DropData> ChestsController::GetDropForChests(EChestType chestType) const {
    if (chestType != EChestType::stars && chestType != EChestType::levelProgress) return {};
    const auto chest = Chest(chestType);
    std::vector<std::vector<shared::DropData>> drops;
    // Each full chest draws one entry of its own, and the results are merged into one list.
    for (int i = CountToTake(chestType); i > 0; --i)
        drops.push_back(
            chest->arrayDrop.at(static_cast<size_t>(engine::random::Below(static_cast<int>(chest->arrayDrop.size()))))
                .drop);
    return shared::DropData::MergeDropDatas(drops);
}

void ChestsController::SetTakeChest(EChestType chestType) {
    if (chestType == EChestType::stars) {
        // Pays for whole chests only, so 65 stars at 30 each leave 5 for the next. It uses the
        // same capped number as the draw, so stars beyond the cap stay too.
        _chestsData->newStarsGet -= CanTakeStarsChestsCount() * StarsForOne();
        OnForStarsChestChange();
    } else if (chestType == EChestType::levelProgress) {
        // Moves the mark to the highest milestone already passed, which makes the count 0; the
        // maximum keeps it from going back.
        const int current = Player::Instance()->Levels()->CurrentLevelOrder();
        for (int order : _milestones)
            if (order < current)
                _chestsData->lastLevelProgressChestGet = std::max(order, _chestsData->lastLevelProgressChestGet);
        OnForLevelChestChange();
    }
    DispatchInternalDataChanged();
}

std::string ChestsController::CountStarsForPanel() const {
    return fmt::format("{}/{}", _chestsData->newStarsGet, StarsForOne());
}

// Zero or less once a chest is full.
int ChestsController::CountStarsForOpenChest() const { return StarsForOne() - _chestsData->newStarsGet; }

// Milestones ascend, so the first one above the mark is the nearest. When all are taken, the
// answer lies one step beyond the last.
int ChestsController::NearestChestLevelProgress() const {
    for (int order : _milestones)
        if (order > _chestsData->lastLevelProgressChestGet) return order;
    return (_milestones.empty() ? 0 : _milestones.back()) + LevelsForOne();
}

void ChestsController::OnStarsChange(int addStarsCount) {
    // Added in 64 bits, so that a large count stops at the limit of int and doesn't overflow.
    _chestsData->newStarsGet = Within32Bits(int64_t{_chestsData->newStarsGet} + addStarsCount);
    DispatchInternalDataChanged();
}

void ChestsController::SetLastShowCountAndCompletStateForStarsChest() {
    LastStarsShowCount = _chestsData->newStarsGet;
    LastIsCompleteStateChestForStars = CanTakeDrop(EChestType::stars);
}

void ChestsController::SetLastShowCountAndCompletStateForLevelProgressChest() {
    LastIsCompleteStateChestForLevel = CanTakeDrop(EChestType::levelProgress);
    FindMilestones();
}

// At the first of all usual levels that are in a zone, and at every so many more; one beyond the last.
void ChestsController::FindMilestones() {
    std::vector<int> orders;
    for (auto& zone : library::ZoneLibrary::Instance()->EnumerateItems())
        for (int id : zone->levels)
            if (auto level = library::LevelLibrary::Instance()->GetItem(id); level && level->IsUsual())
                orders.push_back(level->pointId);
    // Zones needn't list their levels in the order of the map, and the steps below count along
    // that order.
    std::ranges::sort(orders);
    const auto step = static_cast<size_t>(LevelsForOne());
    _milestones.clear();
    // Steps count usual levels, not points on the map. With points 1 to 10 and a step of 4, this
    // gives 1, 5 and 9, and the line below adds 13.
    for (size_t i = 0; i < orders.size(); i += step) _milestones.push_back(orders[i]);
    if (!orders.empty()) _milestones.push_back(_milestones.back() + LevelsForOne());
}

void ChestsController::ReloadData(PlayerData& newData) { _chestsData = &newData.chestData; }

void ChestsController::Clear() {
    // Goes before the pointer is cleared, because the subscribed handler writes through it.
    _stars.reset();
    _chestsData = nullptr;
}

void ChestsController::Init() {
    LevelController& levels = *Player::Instance()->Levels();
    // A mark of 0 means that none was set yet. A player who is at level 50 then gets no chests for
    // the levels up to 50.
    if (_chestsData->lastLevelProgressChestGet == 0)  // chests count from where they began for this player
        _chestsData->lastLevelProgressChestGet = levels.CurrentLevelOrder();
    _stars = levels.OnUsualTotalStarsCountChange.Add([this](int count) { OnStarsChange(count); });
    SetLastShowCountAndCompletStateForStarsChest();
    // Also fills the milestones, on which all questions about level chests rest.
    SetLastShowCountAndCompletStateForLevelProgressChest();
}

}  // namespace game::player
