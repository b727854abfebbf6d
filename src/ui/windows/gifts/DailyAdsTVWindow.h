#pragma once
#include "engine/canvas/Label.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A step of the day: how many adverts lead to it, then what it has brought.
class DailyAdsTVWindowItem final : public engine::Component {
public:
    void SetInfo(int checkNumber, const std::optional<game::player::DropItem>& taken);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Object> _idleGO, _completeGO;
    engine::Ref<engine::Label> _idleCheckNumber, _count;
    engine::Ref<engine::Picture> _completeimage;
};

// The day's rewards for watched adverts.
class DailyAdsTVWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void LoadItems();
    void UpdateTimer();
    void WatchNext();

    engine::Ref<SimpleTextButton> _advBtn;
    engine::Ref<engine::Label> _title, _description, _timerDescription, _timer;
    engine::Ref<engine::Object> _timerGo;
    std::vector<engine::Ref<DailyAdsTVWindowItem>> _items;
    bool _isWatching = false, _isCounting = false;
};

void OpenDailyAdsTVWindow();

}  // namespace ui
