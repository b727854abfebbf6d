#pragma once
#include "engine/scene/Template.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/Panel.h"
#include "ui/hud/level/ChooseLevelBoostButton.h"

namespace ui {

// The boosters of this level. A tap takes one into the hand, another one puts it back; the player pays for it when it
// has done its work.
class LevelBoostPanel final : public Panel {
public:
    OnScreen<LevelBoostPanel> onScreen{this};

    void Load() override;
    void Clear() override;
    void AttachListeners() override;
    void UpdateTurnCount();
    ChooseLevelBoostButton* GetBoostButton(int stockId) const;  // the booster's button; null if this level has none
    void Fields(engine::FieldList& list) override;

private:
    void AppendChildren(engine::Sequence& show) override;
    void PlayHideChildren() override;
    void SetLayoutGroup(size_t count);
    void OnBoostButtonClick(ChooseLevelBoostButton& button);
    void Refresh();

    std::shared_ptr<const engine::Template> _boostButtonTemplate;
    engine::Ref<engine::Object> _boostButtonsContent;
    // How five, six or any other number of buttons stand in their room: margins, the space between them, their size.
    float _fiveBoostsLeft = 0, _fiveBoostsTop = 0, _fiveBoostsSpacing = 0, _fiveBoostsScale = 1;
    float _sixBoostsLeft = 0, _sixBoostsTop = 0, _sixBoostsSpacing = 0, _sixBoostsScale = 1;
    float _othersBoostsLeft = 0, _othersBoostsTop = 0, _othersBoostsSpacing = 0, _othersBoostsScale = 1;
    std::vector<engine::Ref<ChooseLevelBoostButton>> _boostButtons;
    Subscriptions _clicks;
};

// What the booster in the hand does; a hint to have one, when few turns are left.
class LevelBoostInfoPanel final : public Panel {
public:
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Object> _boostInfo, _info;
    engine::Ref<engine::Picture> _boostImage;
    engine::Ref<engine::Label> _boostUseDescription, _description;
};

}  // namespace ui
