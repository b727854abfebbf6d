/*
 * Folds and unfolds the sound, music and exit buttons under the gear, and handles their clicks.
 * The state runs from hide through showing to show, and through hidding back to hide.
 * ShowSubSettings and HideSubSettings start the two moves, and the exit button's OnShow and OnHide
 * finish them on behalf of all three. The group takes clicks only in the show state. FoldAtOnce
 * jumps to hide from any state.
 */
#include "ui/hud/level/LevelSettingsPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/windows/level/LevelQuitWindow.h"

namespace ui {

using game::match3scene::Match3Scene;

COMPONENT(LevelSettingsPanel, Panel, _settingsButton, _soundsButton, _musicButton, _exitButton, _buttonsOpacityGroup,
          _settingsHint, _soundsHint, _musicHint, _exitHint, _soundEnabledSprite, _soundDisabledSprite,
          _musicEnabledSprite, _musicDisabledSprite)

static game::player::SettingsController& Settings() { return game::player::Player::Instance()->Settings(); }

void LevelSettingsPanel::Load() {
    const auto& texts = game::library::Texts<game::library::HudTexts>()->settings;
    _settingsHint->SetText(texts.hint);
    _soundsHint->SetText(texts.soundHint);
    _musicHint->SetText(texts.musicHint);
    _exitHint->SetText(texts.exitHint);
    ChooseSprites();
    FoldAtOnce();
}

void LevelSettingsPanel::ChooseSprites() {
    // The sprites are read back from the settings and not flipped, so they match what is stored,
    // both on loading and after a click.
    _soundsButton->SetSprite(Settings().IsSoundsEnabled() ? _soundEnabledSprite : _soundDisabledSprite);
    _musicButton->SetSprite(Settings().IsMusicEnabled() ? _musicEnabledSprite : _musicDisabledSprite);
}

void LevelSettingsPanel::AttachListeners() {
    listeners += _settingsButton->OnClick.Add([this](auto&) { OnSettingsClick(); });
    listeners += _soundsButton->OnClick.Add([this](auto&) {
        Settings().SetSoundsEnabled(!Settings().IsSoundsEnabled());
        ChooseSprites();
    });
    listeners += _musicButton->OnClick.Add([this](auto&) {
        Settings().SetMusicEnabled(!Settings().IsMusicEnabled());
        ChooseSprites();
    });
    listeners += _exitButton->OnClick.Add([this](auto&) {
        // The buttons fold even if Leave then decides not to open the window.
        HideSubSettings();
        Leave();
    });
    // The exit button has the last place in the row, so its arrival means that the others are up.
    // The state is tested because folding may have begun meanwhile, and the group must then stay
    // closed to clicks.
    listeners += _exitButton->OnShow.Add([this] {
        if (_subSettingsState != SubSettingsState::showing) return;
        _subSettingsState = SubSettingsState::show;
        _buttonsOpacityGroup->SetInteractive(true);
    });
    listeners += _exitButton->OnHide.Add([this] {
        // Only a fold that HideSubSettings began is finished here; hiding for another reason
        // leaves the state alone.
        if (_subSettingsState == SubSettingsState::hidding) FoldAtOnce();
    });
}

// ---- The three buttons

// On the way it doesn't listen.
void LevelSettingsPanel::OnSettingsClick() {
    if (_subSettingsState == SubSettingsState::hide)
        ShowSubSettings();
    else if (_subSettingsState == SubSettingsState::show)
        HideSubSettings();
}

void LevelSettingsPanel::ShowSubSettings() {
    _subSettingsState = SubSettingsState::showing;
    // The group has to be active before its buttons can be seen to move. It takes no clicks yet,
    // as FoldAtOnce left it so.
    _buttonsOpacityGroup->object.SetActive(true);
    float place = 0;
    for (const auto& button : SubSettings()) {
        // The buttons get the places 0, 1 and 2 in the order of SubSettings.
        button->PrepareForAnimation(place++);
        button->Show();
    }
    OnShowingSubsettings();
}

void LevelSettingsPanel::HideSubSettings() {
    // A call while the buttons are folded or already folding does nothing, so OnHidingSubsettings
    // is told once for each fold.
    if (_subSettingsState != SubSettingsState::showing && _subSettingsState != SubSettingsState::show) return;
    _subSettingsState = SubSettingsState::hidding;
    _buttonsOpacityGroup->SetInteractive(false);
    for (const auto& button : SubSettings()) button->Hide();
    OnHidingSubsettings();
}

// It plays no animation and tells neither event, which suits loading and clearing as well as the
// end of a fold.
void LevelSettingsPanel::FoldAtOnce() {
    _subSettingsState = SubSettingsState::hide;
    _buttonsOpacityGroup->SetInteractive(false);
    _buttonsOpacityGroup->object.SetActive(false);
}

// Who has won can't leave any more.
void LevelSettingsPanel::Leave() {
    match3::LevelRound* round = Match3Scene::Instance()->LevelRound();
    // A replay may be left even with all goals completed. The round must exist, as it is used
    // without a test.
    if (round->MechApi()->GoalMech->TestAllRoundGoalsCompleted() && !round->IsReplayPlaybackMode()) return;
    LevelQuitWindow::LevelQuitWindowArgs args;
    args.DebugMode = Match3Scene::Instance()->DebugMode();
    // The round is asked for again when the player confirms, so no pointer to it is kept while the
    // window is open.
    args.OnQuit = [] { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::Exit); };
    OpenLevelQuitWindow(args);
}

}  // namespace ui
