/*
 * Shows a statue in one of two states by the number of its levels that are passed, and presents it
 * when the last of them is. `_passedLevels` carries the count from one update to the next: Load
 * fills it, OnUpdate replaces it and compares old with new, and Show only reads it.
 */
#include "game/map/Statue.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/canvas/BoxCollider.h"
#include "engine/scene/Fields.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"

namespace game::map {

void Statue::Load(library::Row<library::StatueLibItem> statue) {
    _libItem = std::move(statue);
    _hiddenState = object.Find("ST1");
    _shownState = object.Find("ST2");
    auto& collider = object.Add<engine::BoxCollider>();
    engine::Vec3 center = collider.Center();
    // The touch area follows the first child sideways, so the statue's object must have at least
    // one child.
    center.x = object.Children().front()->transform.Position().x;
    collider.SetCenter(center);
    collider.SetSize({1.5f, 1.5f, 0.2f});
    // Counted at once, so a statue that was complete when the map was loaded isn't presented
    // again.
    _passedLevels = CountPassedLevels();
}

// An id that the library doesn't know counts as not passed. Usual levels are judged by their
// order, the others by their own record.
int Statue::CountPassedLevels() const {
    return static_cast<int>(std::ranges::count_if(_libItem->levels, [](int id) {
        const auto level = library::LevelLibrary::Instance()->GetItem(id);
        if (!level) return false;
        return level->IsUsual() ? level->pointId < IMapGame::Instance()->CurrentLevelOrder()
                                : IMapGame::Instance()->IsBonusLevelPassed(*level);
    }));
}

void Statue::Show() {
    _hiddenState->SetActive(_passedLevels == 0);
    _shownState->SetActive(_passedLevels > 0);
}

void Statue::MoveCameraToStatue() const { MapScene::Instance()->MoveCameraToPoint(Place(), true); }

void Statue::OnUpdate() {
    const int all = static_cast<int>(_libItem->levels.size()),
              before = std::exchange(_passedLevels, CountPassedLevels());
    Show();
    // Goes on only in the update in which the count becomes full. Of five levels, 4 before and 5
    // now passes; at the next update 5 before returns here. A statue without levels returns too,
    // as 0 >= 0.
    if (_passedLevels < all || before >= all) return;
    MapScene& map = *MapScene::Instance();
    // Nodes, statues and panels stay locked during the camera's way and the second after it, so no
    // touch comes between.
    map.LockAll(true);
    map.MoveCameraToPoint(Place(), false,
                          While(this,
                                [this, &map] {
                                    // The player may have left the map in the meantime; then no
                                    // window opens.
                                    if (!IMapGame::Instance()->IsMapBeingPlayed()) return;
                                    map.LockAll(false);
                                    IMapGame::Instance()->OpenStatue(*_libItem, false);
                                }),
                          1);
}

void Statue::OnClick() {
    logs::Warning("### Click on statue id: {}", _libItem->id);
    IMapGame::Instance()->OpenStatue(*_libItem, true);
    OnClickEvent();
}

}  // namespace game::map
