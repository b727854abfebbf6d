#pragma once
#include <memory>

#include "base/InstanceOf.h"
#include "core/process/Process.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Fields.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/bars/WelcomeProgressbar.h"

namespace game::app {

// The game's first picture: it covers all until the game is loaded and the player wants to begin.
class WelcomeScreen final : public engine::Component {
public:
    // How a player may sign in here; what it takes stands in rooms above.
    struct SignIn {
        std::function<bool()> isOffered;
        // Asks the player before he plays without a login.
        std::function<void(std::function<void(bool withLogin, bool play)> onAnswer)> ask;
        std::function<void(core::Action onFailed)> begin;  // begins to sign in; a success makes the game anew
    };

    static WelcomeScreen* Instance() { return InstanceOf<WelcomeScreen>::Current(); }

    static void ShowDownload(uint64_t downloaded, uint64_t total);  // shows how much has been downloaded, in bytes

    void Show();
    void Hide();

    // While a process is bound, the bar follows it along a piece of its way.
    void SetLoadingProcess(std::shared_ptr<core::Process> loadingProcess, float from, float to);
    void OnLoadingProcessComplete();
    ui::WelcomeProgressbar& Progressbar() const { return *_progressbar; }

    void HideLoadingState();  // shows the buttons in place of the bar
    // Sets what a tap on the play button does; it runs once.
    void SetPlayBtnAction(core::Action action) { _externalPlayAction = std::move(action); }
    void SetSignIn(SignIn signIn) { _signIn = std::move(signIn); }
    void LoadTemplates();  // loads what comes with the content
    void SetUserId(uint32_t userId);
    // Shows the logo in that language, or the English one if there is none.
    void ChangeLogoFromLocaleForWeb(const std::string& locale);
    engine::SpritePtr GetLogo(const std::string& locale) const;  // the logo in that language; null if there is none
    void Fields(engine::FieldList& list) override;

private:
    struct Logo {
        std::string language;
        engine::SpritePtr sprite;
        RECORD_FIELDS(language, sprite)
    };
    void SetLogo(const engine::SpritePtr& logo);
    void Start() override;
    void OnOrientationChangedMain();
    void ShowButtons();
    void HideButtons();
    void OnOrientationChangedButtons();
    engine::Object& ButtonsPanel() const;                    // the panel of buttons that fits the screen's shape
    bool IsLeaving() const { return !_externalPlayAction; }  // the game is about to begin: its buttons do nothing
    void OnPlayBtnClick();
    void Play();
    void BeginSignIn();
    void UpdateProgress();

    InstanceOf<WelcomeScreen> _instance{this};
    engine::Ref<ui::WelcomeProgressbar> _progressbar;
    engine::Ref<engine::Picture> _background;
    engine::SpritePtr _verticalBackground, _horizontalBackground;
    engine::Ref<engine::Object> _verticalCat, _horizontalCat, _verticalLogo, _horizontalLogo;

    std::vector<Logo> _logos;

    engine::Ref<engine::Object> _buttonsPanelVer, _buttonsPanelHor, _userId;
    Subscription _playClick, _signInClick, _buttonTurns;
    core::Action _externalPlayAction;
    SignIn _signIn;

    std::shared_ptr<core::Process> _loadingProcess;
    Subscription _tracking;
    float _from = 0, _to = 1, _lastProgress = 0;
    int _framesToWait = 0;
    bool _isOpened = false, _needUpdateProgressBarInstantly = false;
};

}  // namespace game::app
