#pragma once
#include "game/library/map/StatueLibrary.h"
#include "game/map/MapClickableItem.h"

namespace game::map {

// A statue on the map: hidden until one of its levels is won. Once the last one is, the map goes there and tells of it.
class Statue final : public MapClickableItem {
public:
    void Load(library::Row<library::StatueLibItem> statue);
    void MoveCameraToStatue() const;

    void Show() override;
    void OnUpdate() override;
    void OnClick() override;

private:
    int CountPassedLevels() const;

    library::Row<library::StatueLibItem> _libItem;
    engine::Ref<engine::Object> _hiddenState, _shownState;
    int _passedLevels = 0;
};

}  // namespace game::map
