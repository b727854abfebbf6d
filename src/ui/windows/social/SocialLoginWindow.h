#pragma once
#include <memory>

#include "engine/canvas/Label.h"
#include "engine/canvas/Pointers.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Whether to sign in with the social network before playing.
class SocialLoginWindow final : public Window, public engine::PointerClickHandler {
public:
    struct Answer {
        bool withLogin = false, play = false;  // the player's answer; neither: the window was only closed
    };
    struct SocialLoginWindowArgs final : IWindowArgs {
        std::shared_ptr<Answer> answer = std::make_shared<Answer>();
    };
    void Load(const IWindowArgs& args) override;
    void OnPointerClick(const engine::PointerEvent& event) override;  // opens a link in the text
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description, _footnote, _privatePolicy;
    engine::Ref<SimpleTextButton> _withLoginBtn, _playBtn;
    std::shared_ptr<Answer> _answer;
};

// `onAnswer` is called once the window has gone.
void OpenSocialLoginWindow(std::function<void(bool withLogin, bool play)> onAnswer, bool useQueue = true,
                           engine::Object* opener = nullptr);

}  // namespace ui
