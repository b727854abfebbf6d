/*
 * Presents drops page by page and sends them flying to counters. ShowOverlay sets texts, loads and
 * shows; ShowPage then builds the icons and ShowNextItem brings them in turn. A tap leads through
 * OnGetDropClick and FlyPage to OnPageTaken, which shows the next page or finishes. _allDrops
 * holds what is still to be taken, and a page leaves it before its flight starts. The caller's
 * callback waits until both the flight and the hiding are over, whichever ends last.
 */
#include "ui/windows/gifts/RewardGetOverlay.h"

#include <algorithm>

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"

namespace ui {

using game::player::DropItem;
using game::player::Drops;

COMPONENT(RewardGetOverlay, Overlay, _title, Optional(_description), _closeBtn, _dropsPlace, _dropItem, _keys, _hearts,
          _livesCounter)

void RewardGetOverlay::Created() {
    Overlay::Created();
    _group = &object.Add<engine::OpacityGroup>();
    // If things are still in the air when the overlay has gone, OnPageTaken tells it later
    // instead.
    listening += OnHideDone.Add([this](Overlay&) {
        if (_flight.IsCompleted()) TellDone();
    });
}

// When the overlay has gone and all has landed: what follows may be a window, which would cover the counters.
void RewardGetOverlay::TellDone() {
    // The member is emptied before the call, so a callback that loads this overlay again doesn't
    // find itself in the chain, and a second call does nothing.
    if (_onDone) std::exchange(_onDone, {})();
}

void RewardGetOverlay::Load(const Drops& drops, std::optional<int> transactionId, core::Action onDone) {
    // Must come first: it settles the previous reward with the previous _transactionId and
    // _allDrops, which the next lines overwrite.
    CountLast();
    _transactionId = transactionId;
    // Whoever waits for the last one waits for this one, too.
    _onDone = [last = std::exchange(_onDone, {}), onDone = std::move(onDone)] {
        for (const core::Action& call : {last, onDone})
            if (call) call();
    };
    _allDrops = drops.Items();
    _livesCounter->SetActive(drops.lives.value > 0 || drops.infiniteLives.value > 0);
    // A hide of the last reward may still be running. Left alive, it would fade out or end the
    // overlay that has just been loaded.
    _fade.Kill();
    _leave.Kill();
    _group->SetOpacity(1);
}

// It may not have been taken when the next one comes.
void RewardGetOverlay::CountLast() {
    // The completion callback is removed before the flight is ended, or OnPageTaken would show a
    // page or finish in the middle of Load.
    _flight.OnComplete({}).Complete();
    const std::vector<DropItem> left = std::exchange(_allDrops, {});
    auto& drop = *game::player::Player::Instance()->Drop();
    // Without a transaction the rest is booked as a new drop; with one, its parts are applied to
    // that transaction. If nothing is left the loop is empty, so a missing number is never read.
    if (!_transactionId && !left.empty()) return drop.ApplyInstantDrop(Drops(left));
    for (const DropItem& item : left) drop.ApplyDropPart(item, *_transactionId);
}

void RewardGetOverlay::SetTexts(const std::string& title, const std::string& description, const std::string& button) {
    _title->SetText(title);
    if (_description) _description->SetText(description);
    _closeBtn->SetText(button);
}

// ---- A page

void RewardGetOverlay::AttachListeners() {
    listeners += _closeBtn->OnClick.Add([this](auto&) { OnGetDropClick(); });
    _tapsBeside = Hider().OnHiderClick.Add([this] {
        if (_sequence.IsCompleted()) _closeBtn->ManualClick();  // once title and button stand
    });
}

void RewardGetOverlay::AnimateShowChildren() {
    OnAnimateShowDone();
    ShowPage();
}

// Replaces the icons of the last page with those of the first things in _allDrops. With 10 things
// and a page size of 8 the first page shows 8; FlyPage removes these, and the next call shows the
// other 2.
void RewardGetOverlay::ShowPage(float titleDelay, float buttonDelay) {
    constexpr float DURATION = 0.5f;
    for (const auto& taken : std::exchange(_items, {}))
        if (taken) Destroy(&taken->object);
    for (size_t i = 0; i < std::min(PageSize(), _allDrops.size()); ++i) {
        auto& icon = *_dropItem->Instantiate(*_dropsPlace).Get<RewardDropGroup>();
        icon.Load(_allDrops[i], true, _allDrops[i].type == DropItem::CURRENCY_DROP);
        icon.PrepareForAnimation();
        _items.emplace_back(&icon);
    }
    // Title and button must start from nothing for the tweens below. On a later page the button is
    // also still locked from the last tap.
    HideContent();
    _closeBtn->Unlock();
    engine::Sequence show;
    show.Insert(titleDelay, core::DOFadeDbg(_title.Get(), "RewardGetOverlay::Show", 1, DURATION));
    show.Insert(buttonDelay, ScaleTo(_closeBtn->object, 1, DURATION));
    _sequence.Kill();
    _sequence = show.SetOwner(this).OnComplete([this] { ShowNextItem(0); });
}

void RewardGetOverlay::HideContent() {
    _closeBtn->object.transform.SetScale({0, 0, 1});
    engine::Color unseen = _title->Color();
    unseen.a = 0;
    _title->SetColor(unseen);
}

// Each when the one before it has come.
void RewardGetOverlay::ShowNextItem(size_t index) {
    if (index >= _items.size() || !_items[index]) return;
    // Subscribed before the thing is brought, so its OnShow can't be missed. There is one
    // subscription for the whole chain, and resetting it in OnGetDropClick stops the things that
    // haven't come.
    _itemShown = _items[index]->OnShow.Add([this, index] { ShowNextItem(index + 1); });
    BringItem(*_items[index]);
}

// ---- Taking it

// In a level the map's counters are away, and behind a window they are dark.
bool RewardGetOverlay::GoesAtTap() const {
    // No receiver, an invisible one or an open window all mean that the overlay must stay and use
    // its own counters.
    const engine::Object* face = GameHudDropController::Instance()->ReceiverOf(DropItem::BOOST_DROP, 0);
    return face && engine::OpacityGroup::Opacity(face) > 0 && !WindowManager::Instance()->HasOpenedWindows();
}

void RewardGetOverlay::OnGetDropClick() {
    HoldScreen(true);
    _closeBtn->Lock();
    // Taking off the callback keeps the chain from starting if title and button are still on their
    // way. The reset below stops it if it has already begun.
    _sequence.OnComplete({});  // what hasn't come yet doesn't come any more
    _itemShown.reset();
    _tapsBeside.reset();
    // Only the last page may send the overlay away at the tap. This has to be worked out before
    // FlyPage, which removes the page from _allDrops.
    const bool goes = _allDrops.size() <= PageSize() && GoesAtTap();
    _flight = FlyPage(goes).SetOwner(this).OnComplete([this] { OnPageTaken(); });
    // Comes after _flight is set, because AnimateHideChildren asks it whether things are still in
    // the air.
    if (goes) Hide();
}

engine::Sequence RewardGetOverlay::FlyPage(bool toMap) {
    const auto count = static_cast<long>(std::min(PageSize(), _allDrops.size()));
    const Drops page(std::vector<DropItem>(_allDrops.begin(), _allDrops.begin() + count));
    // Removed before the flight, so that CountLast doesn't book these things a second time if
    // another reward is loaded meanwhile.
    _allDrops.erase(_allDrops.begin(), _allDrops.begin() + count);
    std::vector<engine::Vec3> from;
    for (const auto& icon : _items) {
        from.push_back(icon->object.transform.WorldPosition());
        icon->Hide();
    }
    // An overlay that has built no icons still needs a point to start from.
    if (from.empty()) from.push_back(_dropsPlace->transform.WorldPosition());
    // Without a number each page is booked here, when it is taken, as a transaction of its own.
    // With one, all pages share it.
    const int transaction =
        _transactionId ? *_transactionId : game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(page);
    return Fly(page, from, transaction, toMap);
}

engine::Sequence RewardGetOverlay::Fly(const Drops& drops, const std::vector<engine::Vec3>& from, int transactionId,
                                       bool toMap) {
    // Boosts go to the button, other things that aren't currency to the hearts, and hard currency
    // to the keys. Any other currency has no counter here and gets null.
    const auto ownCounterOf = [this](const DropItem& item) -> engine::Object* {
        if (item.type == DropItem::BOOST_DROP) return &_closeBtn->object;
        if (item.type != DropItem::CURRENCY_DROP) return _hearts.Get();
        return item.id == game::shared::HardCurrency ? _keys.Get() : nullptr;
    };
    auto& flights = *GameHudDropController::Instance();
    return flights.ShowHudDrop(drops, from, transactionId, flights.TenthOf(drops),
                               toMap ? GameHudDropController::CounterOf() : ownCounterOf);
}

void RewardGetOverlay::OnPageTaken() {
    if (!_allDrops.empty()) return ShowPage();
    object.ActiveSelf() ? Hide() : TellDone();
}

void RewardGetOverlay::Hide() {
    HoldScreen(false);
    _fade = core::DOFadeDbg(_group.Get(), "RewardGetOverlay::Hide", 0, WindowsHider::HIDE_DURATION).SetOwner(this);
    Overlay::Hide();
}

// If it goes at the tap, a quick second one isn't meant for what lies behind it.
void RewardGetOverlay::AnimateHideChildren() {
    if (_flight.IsCompleted()) return OnAnimateHideDone();
    _leave =
        engine::DelayedCall(SECOND_TAP - WindowsHider::HIDE_DURATION, [this] { OnAnimateHideDone(); }).SetOwner(this);
}

void RewardGetOverlay::HoldScreen(bool holds) {
    // Each page's tap asks for the lock, and both Hide and ClearAnimation release it. The exchange
    // lets only a real change through, so lock and unlock stay paired.
    if (std::exchange(_holdsScreen, holds) == holds) return;
    holds ? ScreenWatcher::Instance()->LockOrientation() : ScreenWatcher::Instance()->UnlockOrientation();
}

void RewardGetOverlay::ClearAnimation() {
    HoldScreen(false);
    _sequence.Kill();
    _flight.Kill();
}

// ---- From outside

static RewardGetOverlay& ShowOverlay(const std::string& name, const std::string& title, const std::string& description,
                                     const std::string& button, const Drops& drops, std::optional<int> transactionId,
                                     core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart(name).Get<RewardGetOverlay>();
    overlay.SetTexts(title, description, button);
    // Before Show, since the first page is built from the drops that Load stores.
    overlay.Load(drops, transactionId, std::move(onDone));
    overlay.Show();
    return overlay;
}

RewardGetOverlay& ShowRewardGetOverlay(const Drops& drops, std::optional<int> transactionId, core::Action onDone,
                                       const std::string& name) {
    const auto texts = game::library::LocaleLibrary::Instance()->Locale();
    const auto& reward = texts->overlays.reward;
    return ShowOverlay(name, reward.title, {}, reward.btn, drops, transactionId, std::move(onDone));
}

RewardGetOverlay& ShowZoneRewardGetOverlay(const std::string& zoneTitle, const Drops& drops, int transactionId,
                                           core::Action onDone) {
    const auto texts = game::library::LocaleLibrary::Instance()->Locale();
    const auto& reward = texts->overlays.zoneReward;
    return ShowOverlay("ZoneRewardOverlay", reward.title, reward.descriptionZonePassed + zoneTitle, reward.btn, drops,
                       transactionId, std::move(onDone));
}

}  // namespace ui
