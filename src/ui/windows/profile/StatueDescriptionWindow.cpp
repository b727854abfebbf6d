/*
 * Shows one statue, either with its story alone or also with its reward and the way to the levels
 * that free it. Loading fills the picture and texts first, then gathers the unfinished levels, and
 * SetState chooses from the player's progress which buttons are seen. A collected statue can hand
 * over its reward; one that is not yet collected offers its first playable level, or names the
 * levels that have to be opened before. The functions at the end log the opening, pack the
 * arguments and give them to the window manager.
 */
#include "ui/windows/profile/StatueDescriptionWindow.h"

#include <fmt/core.h>

#include "base/Log.h"
#include "base/Text.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/resources/DropController.h"
#include "game/shared/IApp.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

using game::library::LevelLibrary;
using game::library::Row;
using game::library::StatueLibItem;
using game::player::Player;
using services::GameAnalyticsController;

COMPONENT(StatueDescriptionNoRewardsWindow, Window, _title, _description, _icoGlow, _ico)
COMPONENT(StatueDescriptionWindow, StatueDescriptionNoRewardsWindow, _getBtn, _uncharmBtn, _help, _dropsPlace,
          _dropItem)

// ---- Its story

void StatueDescriptionNoRewardsWindow::Load(const IWindowArgs& args) {
    // The cast is to a reference, so arguments of another type throw std::bad_cast. The window
    // with rewards passes its own arguments through here, as they derive from these.
    _libItem = dynamic_cast<const StatueDescriptionNoRewardsWindowArgs&>(args).LibItem;
    auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
    // A picture without a sprite is switched off, so a statue whose art can't be found shows no
    // empty frame.
    auto show = [&](engine::Picture& picture, const std::string& name) {
        const auto sprite = ui.GetSprite(name, true);
        picture.object.SetActive(sprite != nullptr);
        picture.SetSprite(sprite);
    };
    show(*_icoGlow, fmt::format("relic_{}_glow", _libItem->id));
    show(*_ico, fmt::format("relic_{}_512", _libItem->id));
    _title->SetText(_libItem->title);
    _description->SetText(_libItem->description);
}

// ---- Its levels and its reward

void StatueDescriptionWindow::Load(const IWindowArgs& args) {
    // The base goes first: it sets _libItem, which all that follows reads, and the story, which
    // FindBonusLevel may replace.
    StatueDescriptionNoRewardsWindow::Load(args);
    const auto& wish = dynamic_cast<const StatueDescriptionWindowArgs&>(args);
    _onTryLevelPlay = wish.OnTryLevelPlay;
    // The order of the statue's list is kept, and it decides which level the button offers.
    // SetState needs this list, so it comes last.
    for (const int id : _libItem->levels)
        if (!Player::Instance()->Levels()->IsComplete(id)) _nonCompletedLevels.push_back(id);
    _getBtn->SetText(Texts<game::library::ProfileTexts>().statue.getButton);
    _help->SetText(Texts<game::library::ProfileTexts>().statue.help);
    ShowRewards();
    SetState();
}

void StatueDescriptionWindow::AttachListeners() {
    listeners += _getBtn->OnClick.Add([this](auto&) { OnGetBtnClick(); });
    listeners += _uncharmBtn->OnClick.Add([this](auto&) { OnUncharmBtnClick(); });
}

void StatueDescriptionWindow::SetState() {
    const auto& statues = *Player::Instance()->Statues();
    const bool isCollected = statues.IsCollected(_libItem->id);
    _ico->SetGrey(isCollected ? 0 : 1);
    // The sprite is asked for again, lest a glow that the base switched off for want of one come
    // back.
    _icoGlow->object.SetActive(isCollected && _icoGlow->Sprite());
    // The button needs all three: the statue collected, its reward not yet taken, and a reward
    // that this game knows.
    _getBtn->object.SetActive(isCollected && !statues.IsDropGot(_libItem->id) && HasKnownReward());
    _uncharmBtn->object.SetActive(!isCollected);
    _help->object.SetActive(!isCollected);
    // For a collected statue this is left out, so the description stays its story.
    if (!isCollected) FindBonusLevel();
}

// The first level that can be played; else the levels of the map are named on which they hang.
void StatueDescriptionWindow::FindBonusLevel() {
    const auto& texts = Texts<game::library::ProfileTexts>().statue;
    const size_t all = _libItem->levels.size(), open = _nonCompletedLevels.size();
    // The label counts finished levels: with 5 levels of which 2 are unfinished it ends in "3/5".
    // With none unfinished it carries no count.
    _uncharmBtn->SetText(open ? fmt::format("{}: {}/{}", texts.uncharm, all - open, all) : texts.uncharm);
    std::string numbers;
    for (const int id : _nonCompletedLevels) {
        const auto level = LevelLibrary::Instance()->GetItem(id);
        if (!level) continue;
        // Leaving here keeps the button unlocked and the story in place. Only if no level is
        // available does the loop run out and the text below it take over.
        if (Player::Instance()->Levels()->IsAvailable(id)) {
            _bonusLevel = id;
            return;
        }
        // What is named is the pointId of the level that typeLevel.levelData refers to, not the id
        // of the statue's own level. Two of them, at 12 and 17, give "12, 17".
        if (const auto usual = LevelLibrary::Instance()->GetItem(level->typeLevel.levelData))
            numbers += (numbers.empty() ? "" : ", ") + std::to_string(usual->pointId);
    }
    _uncharmBtn->Lock();
    _description->SetText(text::Replace(open == 1 ? texts.needOpenLevel : texts.needOpenLevels, "{0}", numbers));
}

void StatueDescriptionWindow::ShowRewards() {
    _dropsPlace->SetActive(HasKnownReward());
    if (!HasKnownReward()) return;
    // Reached only with a known reward, so Drops never has to read one that AreKnown refuses.
    for (const auto& item : game::player::Drops(_libItem->drop).Items()) AddReward(item);
}

void StatueDescriptionWindow::AddReward(const game::player::DropItem& drop) {
    constexpr int MOST = 8;
    // The count rises before the test: the eighth item is still shown, the ninth and later ones
    // only leave a warning. This limits the display; OnGetBtnClick works from _libItem->drop and
    // not from what is shown.
    if (++_dropCount > MOST) return logs::Warning("WARNING Statue drops more than 8");
    _dropItem->Instantiate(*_dropsPlace).Get<DropGroup>()->Load(drop, true, "x");
}

// It is the player's before it is seen: nothing that comes between can take it away.
void StatueDescriptionWindow::OnGetBtnClick() {
    Player& player = *Player::Instance();
    // A click that comes after the reward was taken, say while the window is closing, must neither
    // give nor log it again.
    if (player.Statues()->IsDropGot(_libItem->id)) return;
    player.Statues()->ApplyDrop(_libItem->id);
    GameAnalyticsController::LogEvent(services::DropChangedMetaData({.type = "statue",
                                                                     .status = "gain",
                                                                     .statue = static_cast<uint32_t>(_libItem->id),
                                                                     .stock = services::StockOf(_libItem->drop)}));
    const game::player::Drops reward(_libItem->drop);
    if (!reward.IsEmpty()) ShowRewardGetOverlay(reward, player.Drop()->ApplyAnimatedDrop(reward), {});
    Close();
}

void StatueDescriptionWindow::OnUncharmBtnClick() {
    // Zero means that FindBonusLevel found nothing to play.
    if (!_bonusLevel) return;
    if (_onTryLevelPlay) _onTryLevelPlay();
    // Copied out first, so that nothing is read from this window once Close() has been called.
    const int level = _bonusLevel;
    Close();
    game::shared::IApp::Instance()->TryPlayCertainLevel({.levelId = level, .from = game::shared::OpenFrom::FromStatue});
}

// ---- Opening

static void LogOpening(const StatueLibItem& statue, const std::string& place) {
    GameAnalyticsController::LogEvent(
        services::StatuesMetaData({.status = "open", .statue = static_cast<uint32_t>(statue.id), .place = place}));
}

StatueDescriptionWindow& OpenStatueDescriptionWindow(const Row<StatueLibItem>& statue, const std::string& place,
                                                     bool useQueue, engine::Object* opener,
                                                     std::function<void(bool)> closeCallback,
                                                     core::Action onTryLevelPlay) {
    // Logged when the window is asked for, before the manager gets it, whether or not useQueue is
    // set. The statue must not be null here.
    LogOpening(*statue, place);
    StatueDescriptionWindow::StatueDescriptionWindowArgs args;
    args.LibItem = statue;
    args.OnTryLevelPlay = std::move(onTryLevelPlay);
    // Read before the window opens, so the callback can tell a reward taken meanwhile from an
    // older one: not taken before and taken now gives true, while taken already, or still not
    // taken, gives false.
    const bool wasGot = Player::Instance()->Statues()->IsDropGot(statue->id);
    if (closeCallback)
        args.CloseCallback = [closeCallback, wasGot, id = statue->id] {
            closeCallback(!wasGot && Player::Instance()->Statues()->IsDropGot(id));
        };
    return GameWindowManager::OpenWindow<StatueDescriptionWindow>("StatueDescriptionWindow", args, useQueue, opener);
}

StatueDescriptionNoRewardsWindow& OpenStatueDescriptionNoRewardsWindow(const Row<StatueLibItem>& statue,
                                                                       const std::string& place, bool useQueue,
                                                                       engine::Object* opener) {
    LogOpening(*statue, place);
    StatueDescriptionNoRewardsWindow::StatueDescriptionNoRewardsWindowArgs args;
    args.LibItem = statue;
    return GameWindowManager::OpenWindow<StatueDescriptionNoRewardsWindow>("StatueDescriptionNoRewardsWindow", args,
                                                                           useQueue, opener);
}

}  // namespace ui
