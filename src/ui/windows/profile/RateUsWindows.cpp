/*
 * Asks the player to rate the game and acts on the answer. The controller names the kind of
 * window, and OpenRateUsWindow builds a Question that the window and its close callback share. The
 * three ways to ask differ in looks but turn each tap into a number of stars for OnRateBtnClick,
 * which closes the window, follows the table's row, reports to the controller and may give a
 * reward. The flags in the Question then tell the close callback whether the player answered and
 * who is to call onDone: the callback itself or the reward overlay.
 */
#include "ui/windows/profile/RateUsWindows.h"

#include "base/Log.h"
#include "core/util/InternetChecker.h"
#include "engine/device/Outside.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/native/NativeModules.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/profile/OpenSupportPage.h"

namespace ui {

using game::library::RateUsWindowLibItem;
using game::meta::RateUsController;
using Type = RateUsWindowLibItem::ConstWindowType;
using BadAction = RateUsWindowLibItem::ConstBadRatingAction;
using GoodAction = RateUsWindowLibItem::ConstGoodRatingAction;

COMPONENT_FIELDS(BaseRateUsWindow, Window, _title, _description)
COMPONENT(RateUsDropWindow, BaseRateUsWindow, _drops, _stars)
COMPONENT(RateUsStarsWindow, BaseRateUsWindow, _badBtn, _goodBtn)
COMPONENT(RateUsWithoutStarsWindow, BaseRateUsWindow, _badBtn, _goodBtn)
COMPONENT(RateUsReviewWindow, Window, _title, _description, _tellBtn, _notNowBtn)

static constexpr int BEST_RATE = 5;

// The step carries the number of stars for "rate" and is 0 for "open" and "close".
static void LogRating(const char* status, const std::string& windowType, int step) {
    services::GameAnalyticsController::LogEvent(
        services::RateWindowMetaData({.status = status,
                                      .step = step,
                                      .meta_id = static_cast<uint32_t>(RateUsWindowLibItem::GetIDByType(windowType))}));
}

// ---- What follows an answer

void BaseRateUsWindow::Load(const IWindowArgs& args) {
    // Shares the Question rather than copying it, so that the close callback sees the flags set
    // here. Arguments of another type make the cast throw.
    _question = dynamic_cast<const BaseRateUsWindowArgs&>(args).question;
}

void BaseRateUsWindow::SetTexts(const std::string& title, const std::string& description) {
    _title->SetText(title);
    _description->SetText(description);
}

void BaseRateUsWindow::OnRateBtnClick(int rate) {
    // The flag is set before Close, because the close callback takes an unanswered question for a
    // refusal. The exchange yields the old value, so a second tap ends here and can't rate or
    // reward twice.
    if (std::exchange(_question->isAnswered, true)) return;
    Close();
    if (!_question->item) return logs::Error("OnRateBtnClick error: libItem is null");
    // Fewer than five stars are logged for each kind of window, five only for the one with a
    // reward: a thumb up, which counts as 5, logs nothing here, a thumb down logs 1.
    if (rate < BEST_RATE || _question->item->windowType == Type::STARS_AND_DROPS)
        LogRating("rate", _question->item->windowType, rate);
    if (rate < BEST_RATE) OnBadRate(rate);
    // With 3 stars OpenNative is not called and isNative stays false. With 5 it runs before
    // OnRateClick, so the limit on native reviews is judged before the controller hears of this
    // one.
    const bool isNative = rate == BEST_RATE && OpenNative(rate);
    RateUsController::Instance()->OnRateClick(rate, isNative);
    if (rate == BEST_RATE) GiveReward();
}

// The row decides what follows. The store gets the rating too, since it picks the link by it. An
// action that is not listed here does nothing and leaves no log.
void BaseRateUsWindow::OnBadRate(int rate) const {
    const std::string& action = _question->item->badRatingAction;
    if (action == BadAction::SUPPORT_WINDOW)
        OpenRateUsReviewWindow();
    else if (action == BadAction::SUPPORT)
        OpenSupportPage();
    else if (action == BadAction::STORE)
        MoveToStore(rate);
    else if (action == BadAction::THX || action == BadAction::IN_GAME_REVIEW)
        logs::Warning("not implemented functionality");
}

bool BaseRateUsWindow::OpenNative(int rate) const {
    const std::string& action = _question->item->goodRatingAction;
    // Once the limit is reached, a row that wants the native review leads to the store instead,
    // and the result is false. Other actions open nothing.
    const bool isNative = action == GoodAction::NATIVE && !RateUsController::Instance()->IsNativeShowsLimitReached();
    if (isNative)
        services::StoreReview::RequestReview();
    else if (action == GoodAction::NATIVE || action == GoodAction::STORE)
        MoveToStore(rate);
    return isNative;
}

// Tables may come from the network: no other addresses are opened.
void BaseRateUsWindow::MoveToStore(int rate) const {
    const auto& item = *_question->item;
    // If goodRatingMinValue is 4, a rating of 3 takes the negative link, while 4 and 5 take the
    // positive one. An empty link fails the test below, and nothing opens.
    const std::string& link = rate < item.goodRatingMinValue ? item.negativeLink : item.positiveLink;
    const bool isWeb = link.starts_with("https://") || link.starts_with("http://");
    if (isWeb && core::InternetChecker::IsConnectionAvailable()) engine::Outside::Instance()->webView->Open(link);
}

// Only one of the windows promises a reward. It is the player's in the frame in which the rating is stored.
void BaseRateUsWindow::GiveReward() {
    if (_question->item->windowType != Type::STARS_AND_DROPS) return;
    const game::player::Drops& reward = _question->reward;
    // With an empty reward isRewarded stays false, so onDone is left to the close callback.
    if (reward.IsEmpty()) return logs::Error("RateUsDropWindow OnRateBtnClick error: libItem or drop is null");
    // Hands onDone over to the overlay. It has to be set before the close callback looks at it, or
    // onDone would be called from both.
    _question->isRewarded = true;
    // ApplyAnimatedDrop is an argument here, so it has run before the overlay is shown.
    ShowRewardGetOverlay(reward, game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(reward),
                         _question->onDone);
}

// ---- The three ways to ask

void RateUsDropWindow::Load(const IWindowArgs& args) {
    // The base must load first: Asked() dereferences the question that is set there.
    BaseRateUsWindow::Load(args);
    SetTexts(Texts<game::library::ProfileTexts>().rateUsDrop.title,
             Texts<game::library::ProfileTexts>().rateUsDrop.description);
    const game::player::Drops& reward = Asked().reward;
    std::vector<game::player::DropItem> shown = reward.money;
    shown.insert(shown.end(), reward.boosts.begin(), reward.boosts.end());
    if (reward.infiniteLives.value > 0) shown.push_back(reward.infiniteLives);
    // The reward is laid out as money, boosters, then endless lives. With three places and two
    // entries the third place is hidden; with four entries the last one is not shown.
    for (size_t i = 0; i < _drops.size(); ++i) {
        _drops[i]->object.SetActive(i < shown.size());
        if (i < shown.size()) _drops[i]->Load(shown[i]);
    }
}

void RateUsDropWindow::AttachListeners() {
    for (size_t i = 0; i < _stars.size(); ++i)
        listeners += _stars[i]->OnClick.Add([this, rate = static_cast<int>(i) + 1](auto&) { OnRateBtnClick(rate); });
}

void RateUsStarsWindow::Load(const IWindowArgs& args) {
    BaseRateUsWindow::Load(args);
    SetTexts(Texts<game::library::ProfileTexts>().rateUsStars.title,
             Texts<game::library::ProfileTexts>().rateUsStars.description);
}

void RateUsStarsWindow::AttachListeners() {
    // Two buttons know no middle: they give the lowest and the highest rating, so the bad one
    // takes the path of OnBadRate and the good one that of OpenNative.
    listeners += _badBtn->OnClick.Add([this](auto&) { OnRateBtnClick(1); });
    listeners += _goodBtn->OnClick.Add([this](auto&) { OnRateBtnClick(BEST_RATE); });
}

void RateUsWithoutStarsWindow::Load(const IWindowArgs& args) {
    BaseRateUsWindow::Load(args);
    const auto& texts = Texts<game::library::ProfileTexts>().rateUsWithoutStars;
    SetTexts(texts.title, texts.description);
    _badBtn->SetText(texts.badBtn);
    _goodBtn->SetText(texts.goodBtn);
}

void RateUsWithoutStarsWindow::AttachListeners() {
    listeners += _badBtn->OnClick.Add([this](auto&) { OnRateBtnClick(1); });
    listeners += _goodBtn->OnClick.Add([this](auto&) { OnRateBtnClick(BEST_RATE); });
}

// ---- For those who aren't happy

void RateUsReviewWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ProfileTexts>().rateUsReview;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
    _tellBtn->SetText(texts.tellBtn);
    _notNowBtn->SetText(texts.notNowBtn);
}

void RateUsReviewWindow::AttachListeners() {
    listeners += _notNowBtn->OnClick.Add([this](auto&) { Close(); });
    listeners += _tellBtn->OnClick.Add([this](auto&) {
        OpenSupportPage();
        Close();
    });
}

// ---- Opening

// A row that promises what there isn't promises nothing.
static game::player::Drops RewardOf(const game::library::Row<RateUsWindowLibItem>& item) {
    // Building the reward from the row may throw. The error is logged and an empty reward
    // returned, so the window can still open.
    try {
        return item ? game::player::Drops(item->drops) : game::player::Drops();
    } catch (const std::exception& error) {
        logs::Error("rate window {}: {}", item->id, error.what());
        return {};
    }
}

template <class TWindow>
static void OpenRateUsWindow(const char* templateName, core::Action onDone) {
    const RateUsController& rating = *RateUsController::Instance();
    BaseRateUsWindow::BaseRateUsWindowArgs args;
    args.question = std::make_shared<BaseRateUsWindow::Question>();
    // Falls back to the last suitable row when none suits now. Both may be null, which
    // OnRateBtnClick checks before it reads the row.
    args.question->item = rating.SuitableItem() ? rating.SuitableItem() : rating.LastSuitableItem();
    args.question->reward = RewardOf(args.question->item);
    args.question->onDone = std::move(onDone);
    // A copy, because the callback below needs the type that was opened, whatever the controller
    // names by the time the window closes.
    const std::string type = rating.WindowToOpen();
    // Captures the Question and not the window, so it doesn't depend on the window's fields. A
    // refusal is reported first; then onDone is called unless the overlay has taken it over.
    args.CloseCallback = [question = args.question, type] {
        if (!question->isAnswered) {
            RateUsController::Instance()->OnCancelClick();
            LogRating("close", type, 0);
        }
        if (!question->isRewarded && question->onDone) question->onDone();
    };
    LogRating("open", type, 0);
    GameWindowManager::OpenWindow<TWindow>(templateName, args);
}

bool HasRateUsWindow() {
    const std::string& type = RateUsController::Instance()->WindowToOpen();
    // These are the three types for which OpenRateUsWindowByType has a window; a new one has to be
    // added in both places.
    return type == Type::STARS_AND_DROPS || type == Type::THUMBS_UP || type == Type::STARLESS;
}

void OpenRateUsWindowByType(core::Action onDone) {
    RateUsController& rating = *RateUsController::Instance();
    const std::string type = rating.WindowToOpen();
    // For these types there is nothing to open: onDone is called at once, and the controller is
    // not told of an opening.
    if (type.empty() || type == Type::STARS || type == Type::GIFT_BEFORE) return onDone();
    if (type == Type::STARS_AND_DROPS)
        OpenRateUsWindow<RateUsDropWindow>("RateUsDropWindow", std::move(onDone));
    else if (type == Type::THUMBS_UP)
        OpenRateUsWindow<RateUsStarsWindow>("RateUsStarsWindow", std::move(onDone));
    else if (type == Type::STARLESS)
        OpenRateUsWindow<RateUsWithoutStarsWindow>("RateUsWithoutStarsWindow", std::move(onDone));
    else {
        // The native type, or one that is not known here, opens no window either, but unlike those
        // above it still reaches OnRateUsWindowOpened, after onDone has run.
        if (type == Type::NATIVE) LogRating("close", type, 0);
        onDone();
    }
    rating.OnRateUsWindowOpened();
}

RateUsReviewWindow& OpenRateUsReviewWindow(bool useQueue) {
    return GameWindowManager::OpenWindow<RateUsReviewWindow>("RateUsReviewWindow", IWindowArgs(), useQueue);
}

}  // namespace ui
