#pragma once
#include "game/map/MapClickableItem.h"
#include "game/tutorial/TutorialHandTool.h"
#include "game/tutorial/TutorialObjectController.h"

namespace game::tutorial {

// Something on the map, to be touched. All else on it is locked meanwhile.
class MapItemController : public TutorialActionObjectController {
public:
    ~MapItemController() override;
    void Load(const std::string& params) override { _id = ReadNumber(params); }
    bool IsReadyForInteraction() override;
    void ShowArrow() override { TutorialHandTool::Instance()->ShowHand({ScreenPointOfMap(_item->Place())}); }
    bool NeedsNonGuiAreaForAction() const override { return true; }
    void StartActionTracking() override;

protected:
    virtual map::MapClickableItem* Find() = 0;  // finds the item once the map is there; throws if the map has none
    int Id() const { return _id; }
    const map::MapClickableItem& Item() const { return *_item; }

private:
    int _id = 0;
    engine::Ref<map::MapClickableItem> _item;
    bool _hasLocked = false;
};

// The node of a level, which the map goes to.
class UsualLevelPillowOfMapController final : public MapItemController {
public:
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;

private:
    map::MapClickableItem* Find() override;
    bool _isInView = false;
};

class StatueOfMapController final : public MapItemController {
public:
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;

private:
    map::MapClickableItem* Find() override;
};

}  // namespace game::tutorial
