/*
 * Shows a level before it begins, with its goals, stars and boosters, and sometimes an extra
 * booster for watching an advert. The opening function picks that booster, Load keeps it, and
 * CheckAds switches between the plain play button and the pair with the advert. Play and Close
 * both answer through the same callback and pass the root window, which holds the chosen boosters.
 * The level file may arrive later or fail, so the goals panel fills itself or shows an error on
 * its own.
 */
#include "ui/windows/level/StartLevelWindow.h"

#include <algorithm>
#include <functional>

#include "base/Log.h"
#include "engine/Random.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/levels/LevelImporterController.h"
#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/library/texts/AlertTexts.h"
#include "game/library/texts/LevelTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/DropController.h"
#include "game/shared/ITutorial.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "services/analytics/LevelRecords.h"
#include "ui/components/level/LevelTitle.h"
#include "ui/components/level/OutOfMovesGoalPanel.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::meta::GameAdsController;
using game::player::Drops, game::player::Player;
using game::shared::EAdsPlace;

COMPONENT(StartLevelWindowGoallPanel, Component, _conditionTemplate, _content, _failure)
COMPONENT(StartLevelWindow, Window, _title, _starsTransform, _startLevelWindowGoalPanel, _playButton,
          _playWithAdsButton, _adsButton, _adsBoostImage, _chooseBoostPanel, _selectBoostersLabel)

void StartLevelWindowGoallPanel::Load(const game::library::Row<game::library::LevelLibItem>& level) {
    // Kept for the log, as a failure may be reported after this method has returned.
    _fileName = level->file;
    // While ties both handlers to the panel, so a file that arrives after the window has gone
    // touches nothing.
    _file = game::levels::LevelImporterController::Instance()->GetLevelImporter(
        level, While(this, [this](const auto& importer) {
            if (importer) ShowGoals(*importer);
        }));
    _file->OnError(While(this, [this](const std::string& error) { OnFailed(error); }));
}

void StartLevelWindowGoallPanel::ShowGoals(const match3::JsonLevelImporter& importer) {
    match3::Level level;
    // Reading a broken file throws. It is caught here so that the window stays open with a message
    // in place of the goals, and none are shown from a level that was only half read.
    try {
        level.Import(importer);
    } catch (const std::exception& error) {
        return OnFailed(error.what());
    }
    for (const auto& goal : level.Goals()) _conditionTemplate->Instantiate(*_content).Get<GoalResultItem>()->Load(goal);
}

void StartLevelWindowGoallPanel::OnFailed(const std::string& error) {
    logs::Error("failed to import from file: {}, errorMsg: {}", _fileName, error);
    const auto texts = game::library::Texts<game::library::AlertTexts>();
    // Offline, the connection is taken as the cause, and the text says so; otherwise a general
    // text is shown.
    _failure->SetText(engine::OnlineStatus::Instance()->IsOnline() ? texts->alert.somethingDescription
                                                                   : texts->internetAlert.subtitle);
}

// Two lessons lead from the map into a level: what stands between them isn't left by a tap beside it.
static bool IsToBeTaughtAt(const game::library::LevelLibItem& level) {
    // True only if both steps are in the library, the one for the play button is still open, and
    // this level is the one that the map step points to. Load then turns off closing by a tap
    // beside the window.
    constexpr int LevelOnMap = 12, PlayButton = 13;
    const auto& steps = *game::library::TutorialStepLibrary::Instance();
    const auto leading = steps.GetItem(LevelOnMap);
    return leading && steps.GetItem(PlayButton) && !Player::Instance()->Tutorial()->IsStepClosed(PlayButton) &&
           leading->NumberIn(leading->object.params) == level.pointId;
}

void StartLevelWindow::Load(const IWindowArgs& args) {
    const auto& start = dynamic_cast<const StartLevelWindowArgs&>(args);
    _level = start.Level;
    _isTrial = start.Trial.debugMode || start.Trial.replay;
    _title->SetText(LevelTitle(*start.Level, start.EventNumber));
    SetTexts(start.Trial);
    // With 2 stars, the objects at 0 and 1 are shown and the one at 2 is hidden.
    for (size_t i = 0; i < _starsTransform.size(); ++i)
        _starsTransform[i]->SetActive(static_cast<int>(i) < start.StarsCount);
    _startLevelWindowGoalPanel->Load(start.Level);
    _chooseBoostPanel->Load(Root(), services::LevelTradePlace::Start, start.Trial);
    _closeCallback = start.InternalCloseCallback;
    _adsBoostDrop = start.Drops;
    // Without an offer there is no first booster to take a picture from, and CheckAds hides the
    // advert button anyway.
    if (!_adsBoostDrop.IsEmpty())
        _adsBoostImage->SetSprite(_adsBoostDrop.boosts[0].GetPreview(game::player::DropItem::PreviewSize::Normal));
    if (IsToBeTaughtAt(*_level)) Root().SetClosedByHiderClick(false);
    // Has to come after _adsBoostDrop is set, since an empty drop means no offer.
    CheckAds();
}

void StartLevelWindow::SetTexts(const TrialStart& trial) {
    const auto& texts = Texts<game::library::LevelTexts>().startLevel;
    // Both play buttons get the same text, since only one of them is visible at a time and they do
    // the same.
    for (const auto& button : {_playButton, _playWithAdsButton})
        button->SetText(trial.replay ? "Replay" : trial.debugMode ? "Test Play" : texts.playButton);
    _adsButton->SetText(texts.watchBtn);
    _selectBoostersLabel->SetText(trial.replay ? "Replay mode" : trial.debugMode ? "Debug mode" : texts.buyRightNow);
}

void StartLevelWindow::AttachListeners() {
    for (const auto& button : {_playButton, _playWithAdsButton})
        listeners += button->OnClick.Add([this](auto&) { Play(); });
    listeners += _adsButton->OnClick.Add([this](auto&) { WatchAdvert(); });
    // An advert may become available, or be used up, while the window is open.
    listeners += game::meta::GameAdsController::Instance()->OnOffersChanged.Add([this] { CheckAds(); });
    // Catches a change that came after Load but before the listener above was added.
    CheckAds();
    listeners += Root().OnOpened.Add([this](auto&) {
        if (_adsButton->object.ActiveSelf()) RecordOfferedAdvert(EAdsPlace::Lvl_Start);
    });
}

void StartLevelWindow::PerformOpened() {
    using namespace game::shared;
    onScreen.BeReady();  // the step looks at it
    // Developer's tests and replays must not set off the tutorial.
    if (_level->IsUsual() && !_isTrial)
        ITutorial::Instance().ActivateTrigger(TutorialTrigger::Match3UsualLevelStartWindowOpen);
}

// By the player; whoever starts the level closes the root.
void StartLevelWindow::Close() {
    // Callback and root are fetched before closing, so that nothing is read from this window
    // afterwards.
    const auto callback = _closeCallback;
    StartLevelBaseWindow& root = Base();
    Window::Close();
    callback(false, root);
}

// The window isn't closed here: if the level can't begin, the player is still in front of it.
void StartLevelWindow::Play() { _closeCallback(true, Base()); }

// ---- A booster for an advert

StartLevelBaseWindow& StartLevelWindow::Base() { return dynamic_cast<StartLevelBaseWindow&>(Root()); }

SimpleTextButton& StartLevelWindow::GetStartButton() const {
    // CheckAds shows exactly one of the two, so this is the one that the player can see.
    return _playButton->object.ActiveSelf() ? *_playButton : *_playWithAdsButton;
}

void StartLevelWindow::CheckAds() {
    // The offer needs a booster to give, no advert watched in this window yet, and an advert that
    // can be shown now. adsShowed is kept in the root, so turning the screen doesn't bring the
    // offer back.
    const bool isOffered = !_adsBoostDrop.IsEmpty() && !Base().adsShowed &&
                           GameAdsController::Instance()->CanShowAds(EAdsPlace::Lvl_Start);
    _adsButton->object.SetActive(isOffered);
    _playWithAdsButton->object.SetActive(isOffered);
    _playButton->object.SetActive(!isOffered);
}

// It is the player's in any case. If the window is still there, the level begins with it.
void StartLevelWindow::WatchAdvert() {
    if (GameAdsController::Instance()->HasJustCome(EAdsPlace::Lvl_Start)) return;
    // The callbacks hold the root and a copy of the drop, but not this object: the screen may turn
    // during the advert, and the other layout may be the active one by then.
    const engine::Ref<StartLevelBaseWindow> root = &Base();
    ui::WatchAdvert(EAdsPlace::Lvl_Start, _adsBoostDrop, [root, drop = _adsBoostDrop](bool watched) {
        if (!watched) return;
        Player& player = *Player::Instance();
        // Clearing the stored offer lets OfferedBoost draw a new one next time. This and the
        // reward come before the check for the window, so they don't depend on it still being
        // there.
        player.Levels()->StartLevelAdvDrop = {};
        const int transaction = player.Drop()->ApplyAnimatedDrop(drop);
        if (root) {
            // Set before CheckAds, which would otherwise go on offering the advert.
            root->adsShowed = true;
            root->ChosenExtraBoost() = game::library::BoostLibrary::Instance()->GetItem(drop.boosts[0].id);
            root->CurrentActiveWindow().object.Get<StartLevelWindow>()->CheckAds();
        }
        ShowRewardGetOverlay(drop, transaction, [root] {
            // Checked again, because the window may have been closed while the reward was on show.
            if (!root || !root->IsShown()) return;
            // The flag holds only during this one call of Play, so a later tap counts as the
            // player's own. Play may also lead to the root being closed, hence the check before
            // the flag is reset.
            root->beginsByItself = true;
            root->CurrentActiveWindow().object.Get<StartLevelWindow>()->Play();
            if (root) root->beginsByItself = false;  // there may be no life for it yet
        });
    });
}

static bool CanBeginALevel(const game::player::DropItem& boost) {
    using game::library::BoostLibrary;
    const auto isAmong = [&](const auto& ids) { return std::ranges::count(ids, boost.id) > 0; };
    return isAmong(BoostLibrary::MARKET_BOOSTS_IDS_FOR_START_LEVEL) ||
           isAmong(BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL);
}

// One of those that the table names. It stays the same until it has been won.
static Drops OfferedBoost() {
    // The table may name things that can't start a level, so these are dropped first. If nothing
    // is left, there is no offer, even if one is still stored.
    auto boosts = GameAdsController::Instance()->GetDrops(EAdsPlace::Lvl_Start).boosts;
    std::erase_if(boosts, std::not_fn(CanBeginALevel));
    if (boosts.empty()) return {};
    // A reference into the player's data: the draw below is stored there, so opening the window
    // again shows the same booster instead of a new draw.
    Drops& offered = Player::Instance()->Levels()->StartLevelAdvDrop;
    if (offered.IsEmpty())
        offered.boosts = {boosts[static_cast<size_t>(engine::random::Below(static_cast<int>(boosts.size())))]};
    return offered;
}

StartLevelWindow& OpenStartLevelWindow(const game::library::Row<game::library::LevelLibItem>& level, int starsCount,
                                       StartLevelWindow::Answer callback, bool useQueue, engine::Object* opener,
                                       int eventNumber, const TrialStart& trial) {
    // Only gathers its parameters; the overload below adds the offer and opens the window.
    StartLevelWindow::StartLevelWindowArgs args;
    args.EventNumber = eventNumber;
    args.Trial = trial;
    args.Level = level;
    args.StarsCount = starsCount;
    args.InternalCloseCallback = std::move(callback);
    return OpenStartLevelWindow(std::move(args), useQueue, opener);
}

StartLevelWindow& OpenStartLevelWindow(StartLevelWindow::StartLevelWindowArgs args, bool useQueue,
                                       engine::Object* opener) {
    // A test or a replay draws no booster, so its window offers no advert unless the caller has
    // filled Drops.
    if (!args.Trial.debugMode && !args.Trial.replay) args.Drops = OfferedBoost();
    return GameWindowManager::OpenWindow<StartLevelWindow>("StartLevelWindow", args, useQueue, opener);
}

}  // namespace ui
