/*
 * Offers more turns when a level has run out of them: from a booster in stock, from a pack for
 * hard currency, or for an advert. Load decides between stock and pack and keeps the result in
 * _pack and _isPaid, which OnBought relies on. The base class handles the button and the payment,
 * then calls back into OnBought, OnTooFewKeys or OnPaidLate. Whichever way is taken, the round
 * hears of it through _onDone, with the number of turns or with 0 for giving up, and the window is
 * locked by Answered before that.
 */
#include "ui/windows/level/OutOfTurnsWindow.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/TimeUtil.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/library/texts/LevelTexts.h"
#include "game/meta/offers/PackSpecialOfferControllers.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Price.h"
#include "services/analytics/BoostRecords.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/shop/TurnsBankActionWindow.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::library::BoostLibItem;
using game::library::BoostLibrary;
using game::library::ControlLibrary;
using game::library::MarketLibrary;
using game::player::Drops;

COMPONENT(OutOfTurnsWindow, RescueWindow, _rootTimerObject, _redFiller, _timerText, _adverts)

static constexpr auto& Packs = MarketLibrary::OUT_OF_TURNS_IDS;

// It grows from what the first pack costs, whatever the others say.
static int PriceAt(int openingCount) {
    // With a base of 10 and a growth of 1.5, openings 0, 1, 2 and 3 cost 10, 15, 22 (from 22.5)
    // and 34 (from 33.75).
    const int base = game::player::Price(MarketLibrary::Instance()->GetItem(Packs[0])->price).GetHard();
    const double growth = ControlLibrary::Instance()->Client()->levels.outTurnsCoef;
    const double price = std::nearbyint(std::pow(growth, openingCount) * base);  // halves to the even one
    // The limit is applied while the price is still a double, as casting a value beyond int's
    // range is undefined.
    return static_cast<int>(std::min<double>(price, std::numeric_limits<int>::max()));
}

static game::library::Row<BoostLibItem> BoostOf(const game::player::DropItem& item) {
    return BoostLibrary::Instance()->GetItem(item.id);
}

static game::player::BoostsController& Stock() { return *game::player::Player::Instance()->Boosts(); }
static constexpr int ExtraTurns = BoostLibrary::EXTRA_TURNS_ON_LEVEL;
static Drops OneExtraTurns() { return Drops(std::vector{game::player::BoostDropItem(ExtraTurns, 1)}); }

static Drops PackAt(int openingCount) {
    // The index stops at 2, so from the third opening on the pack stays the same, while PriceAt
    // goes on rising. A pack whose drop isn't known is replaced by a single extra turns booster.
    const auto pack = MarketLibrary::Instance()->GetItem(Packs[std::min(openingCount, 2)]);
    return Drops::AreKnown(pack->drop) ? Drops(pack->drop) : OneExtraTurns();
}

void OutOfTurnsWindow::Load(const IWindowArgs& args) {
    // The cast is to a reference, so arguments of another type throw here instead of going on with
    // missing data.
    const auto& question = dynamic_cast<const OutOfTurnsWindowArgs&>(args);
    _onDone = question.InternalCloseCallback;
    // Stock goes first: with a booster in hand the price below becomes 0. A developer's start and
    // a replay ignore the stock, so neither of them uses up what the player owns.
    _isPaid = !question.DebugMode && !question.IsReplay && Stock().GetBoostCount(ExtraTurns) > 0;
    _pack = _isPaid ? OneExtraTurns() : PackAt(question.OpeningCount);
    const auto& texts = Texts<game::library::LevelTexts>().outOfTurns;
    _title->SetText(texts.title);
    _descriptionLabel->SetText(texts.addTurns);
    _conditionsLabel->SetText(texts.conditions);
    LoadRescue(question, _pack, _isPaid ? 0 : PriceAt(question.OpeningCount));
    OfferAdvert(question);
    _timerWaitTime = question.FakeTime;
    ShowTime();
    // Without a countdown, ShowTime has just hidden the timer, and no update handler is needed.
    if (_timerWaitTime <= 0) return;
    _timerUpdater = core::Juggler::AddUpdateHandler(While(this, [this] {
        // Unscaled time keeps the countdown at real speed, even if the game's time is slowed or
        // stopped.
        _currentTimerValue += engine::Clock::Instance().UnscaledDelta();
        ShowTime();
    }));
}

void OutOfTurnsWindow::OfferAdvert(const RescueWindowArgs& question) {
    using game::shared::EAdsPlace;
    constexpr int UsualTurns = 3;
    // Only the first booster of the reward counts for the number of turns. An empty reward, or one
    // whose first booster gives no turns, falls back to UsualTurns.
    const auto reward = game::meta::GameAdsController::Instance()->GetDrops(EAdsPlace::LevelFailTurns);
    const int promised = reward.boosts.empty() ? 0 : reward.boosts.front().Turns();
    const int turns = promised > 0 ? promised : UsualTurns;
    // The number on the button is the one captured for GoOn, so the player gets as many turns as
    // were shown, even if the table changes during the advert.
    _adverts->Load(EAdsPlace::LevelFailTurns, Texts<game::library::LevelTexts>().outOfTurns.adBtn,
                   "+" + std::to_string(turns), reward, While(this, [this, turns] { GoOn(turns); }));
    if (question.DebugMode) _adverts->Keep(true);  // a tap says why there is none
    // This comes second, so a start that is both a test and a replay ends with the replay's
    // setting.
    if (question.IsReplay) _adverts->Keep(false);
}

void OutOfTurnsWindow::AttachListeners() {
    RescueWindow::AttachListeners();
    // The offer is recorded once the window has opened, and only if the row is visible then.
    listeners += Root().OnOpened.Add([this](auto&) {
        if (_adverts->object.ActiveSelf()) RecordOfferedAdvert(game::shared::EAdsPlace::LevelFailTurns);
    });
}

void OutOfTurnsWindow::ShowTime() {
    // With 10 seconds in all and 3.2 gone, the filler stands at 0.32 and the text shows 7, as 6.8
    // is rounded up. So the last part of a second still reads as 1 and not as 0. A total of 0
    // leaves at the check below, before the division.
    const float total = static_cast<float>(_timerWaitTime), left = total - _currentTimerValue;
    _rootTimerObject->SetActive(left > 0);
    if (left <= 0) return;
    _redFiller->SetValue(_currentTimerValue / total);
    _timerText->SetText(game::library::TimeUtil::SecondsToTimeString(static_cast<int>(std::ceil(left)), true));
}

std::string OutOfTurnsWindow::CountOf(const game::player::DropItem& item) const {
    const int turns = item.Turns();
    // Things that give no turns get an empty text instead of "+0".
    return turns > 0 ? "+" + std::to_string(turns) : "";
}

void OutOfTurnsWindow::OnBought() {
    // Buy has charged the price and locked the window by now. For turns from the stock that price
    // was 0, so what is really paid is the one booster taken here, and it is logged as used but
    // not as bought.
    if (_isPaid) {
        Stock().ChangeBoostData(ExtraTurns, -1, true);
        services::LogBoostUsed(services::LevelTradePlace::Fail, ExtraTurns);
        return _onDone(_pack.boosts.front().Turns(), {});
    }
    // A pack may mix turns with boosters that act on the board: turns are summed up over all
    // items, while start boosters are collected by id. An item's turns are added before its id is
    // converted, so they count even if the conversion fails.
    int turns = 0;
    std::vector<match3::StartBoostId> boosts;
    for (const auto& item : _pack.boosts) {
        services::LogBoostBought(services::LevelTradePlace::Fail, item.id, 1, BuyPrice());
        services::LogBoostUsed(services::LevelTradePlace::Fail, item.id, BuyPrice());
        turns += item.Turns();
        if (const auto boost = BoostOf(item); boost && boost->IsStartBoost())  // the board may not know it yet
            engine::Guarded([&] { boosts.push_back(boost->ToStartBoostId()); });
    }
    _onDone(turns, std::move(boosts));
}

// They come while the player may be about to give up, or to pay once more.
void OutOfTurnsWindow::GoOn(int turns) {
    Answered();
    _onDone(turns, {});
    // The confirm window or a shop may be open over this one, which is why the whole scene is
    // cleared and not just this window.
    WindowManager::Instance()->CloseWindowsOfScene();
}

// They are in the stock by then, and stay there if the level has gone meanwhile.
void OutOfTurnsWindow::UseTurns(const Drops& bought) {
    // Only extra turns are used at once; whatever else came with the purchase is left alone. With
    // two of them bought, the stock goes down by 2, two uses are logged, and the round gets the
    // turns of both.
    const int used = bought.GetBoostDropCount(ExtraTurns);
    if (used <= 0 || Root().State() == WindowState::Closing) return;
    Stock().ChangeBoostData(ExtraTurns, -used, true);
    for (int i = 0; i < used; ++i) services::LogBoostUsed(services::LevelTradePlace::Fail, ExtraTurns);
    GoOn(game::player::BoostDropItem(ExtraTurns, used).Turns());
}

// There may be a pack of turns for this player.
void OutOfTurnsWindow::OnTooFewKeys() {
    using game::meta::TurnsSpecialOfferController;
    // The offer may be null, so it is tested before its targeting is asked for. If one condition
    // fails, the base class opens the bank instead.
    auto* offer = game::meta::SpecialOffersController::Instance()->GetOffer<TurnsSpecialOfferController>();
    const bool hasPack = ControlLibrary::Instance()->Client()->showTurnsBankAction && offer &&
                         engine::OnlineStatus::Instance()->IsOnline() && offer->TryCheckOfferBuyTargeting();
    if (!hasPack) return RescueWindow::OnTooFewKeys();
    const auto pack = offer->CurrentMainBankItem();
    OpenTurnsBankActionWindow(pack, While(this, [this, pack](int) { UseTurns(Drops(pack->drop)); }), false);
}

void OutOfTurnsWindow::Close() {
    // Closing only asks. The round gets its 0 turns when the player confirms, and the window
    // itself stays until the round calls CloseAsSoonAsPossible.
    const auto giveUp = While(this, [this] {
        Answered();
        _onDone(0, {});
    });
    OpenOutOfTurnsConfirmWindow(TakesLife(), giveUp, {}, false);
}

OutOfTurnsWindow& OpenOutOfTurnsWindow(const OutOfTurnsWindow::OutOfTurnsWindowArgs& args) {
    return GameWindowManager::OpenWindow<OutOfTurnsWindow>("OutOfTurnsWindow", args);
}

}  // namespace ui
