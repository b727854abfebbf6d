#pragma once
#include "engine/canvas/InputField.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"
#include "ui/windows/profile/TypedNameWindow.h"

namespace ui {

// Proposes the name that the player has, or any.
class SetUserNameBaseWindow final : public TypedNameWindow {
public:
    void Load(const IWindowArgs& args) override;

protected:
    void PerformOpened() override;
};

// Asks for a name, once in the player's life. However it is closed, he has one then.
class SetUserNameWindow final : public Window {
public:
    struct SetUserNameWindowArgs final : IWindowArgs {
        std::string Title, UserNameTitle, SaveButton;
    };
    static bool IsWantsToOpen();

    OnScreen<SetUserNameWindow> onScreen{this};
    Event<> SaveAndCloseEvent;  // told when the name is stored and the window is about to close

    void Load(const IWindowArgs& args) override;
    void Close() override { ApplyUserName(); }
    void Fields(engine::FieldList& list) override;

    engine::Object& GetBackground() const { return *_background; }
    engine::InputField& GetInputField() const { return *_inputField; }
    SimpleTextButton& GetSaveButton() const { return *_saveBtn; }

private:
    void AttachListeners() override;
    void BeginShow() override;
    void LateUpdate() override;  // once the field has its letters
    void ApplyUserName();
    TypedNameWindow& Name() { return dynamic_cast<TypedNameWindow&>(Root()); }

    engine::Ref<engine::Label> _userNameTitle, _title;
    engine::Ref<engine::InputField> _inputField;
    engine::Ref<SimpleTextButton> _saveBtn;
    engine::Ref<engine::Object> _background;
};

// `onClosed` is called once the player has a name.
SetUserNameWindow& OpenSetUserNameWindow(core::Action onClosed = {}, bool useQueue = true,
                                         engine::Object* opener = nullptr);

}  // namespace ui
