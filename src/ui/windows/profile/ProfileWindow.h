#pragma once
#include "engine/canvas/InputField.h"
#include "engine/scene/Template.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/HintPopup.h"
#include "ui/windows/profile/ClanCard.h"
#include "ui/windows/profile/TypedNameWindow.h"

namespace ui {

class ProfileBaseWindow final : public TypedNameWindow {};

// What the player shows of himself: face and name, how far he is, his boosters and his team.
class ProfileWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Close() override;  // closes the window, and keeps a name that is being typed
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void BeginShow() override;
    void SetTexts();
    void LoadBoosts();
    void LoadClan();
    void OpenClans();

    TypedNameWindow& Name();
    void EditName(bool edits);
    void OnEndEdit(const std::string& typed);

    engine::Ref<engine::Label> _title, _level, _levelCount, _stars, _starsCount, _clanJoinDescription;
    engine::Ref<HintOnPointer> _boundHint;
    engine::Ref<engine::InputField> _inputField;
    engine::Ref<engine::Picture> _inputBackground;  // a background that is seen while the name is edited
    engine::Ref<SimpleTextButton> _statuesBtn, _clanJoinBtn;
    engine::Ref<IconButton> _editNameBtn, _clanBlockBtn, _chooseFrameBtn;
    std::shared_ptr<const engine::Template> _boostItem;
    engine::Ref<engine::Object> _content;  // the list of all boosters
    engine::Ref<ClanCard> _clan;
    engine::Ref<engine::Object> _clanJoinPanel;
};

ProfileWindow& OpenProfileWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui
