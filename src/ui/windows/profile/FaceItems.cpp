/*
 * Runs the cards on which a player picks a picture or frame for his profile. Load keeps the
 * library row, finds the row by which it is sold, shows the picture and ends in ShowStatus, which
 * settles on one of the looks of FaceItem: chosen, owned, for sale or locked. Taps come back
 * through Choose and Buy. Choosing writes to the avatar or frame controller and closes the window,
 * and a purchase in keys goes on to Choose by itself.
 */
#include "ui/windows/profile/FaceItems.h"

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/LocaleLibrary.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/profile/FramesController.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/rewards/Price.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/framework/Window.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BuyInStore.h"
#include "ui/windows/social/SignIn.h"

namespace ui {

using game::library::MarketLibItem;
using game::library::MarketLibrary;
using game::meta::AvatarsController;
using game::meta::FramesController;
using game::player::Player;
using services::GameAnalyticsController;
using SocialAvatar = AvatarsController::SocialAvatar;

COMPONENT_FIELDS(FaceItem, Component, _ico, _currencyIco, _chooseBtn, _buyBtn, _hintOnPointer, _precheck, _priceBlock,
                 _ownLable, _priceLabel)
COMPONENT(AvatarItem)
COMPONENT(FrameItem)
COMPONENT(AvatarWindowItem, Component, _avatars)
COMPONENT(FrameWindowItem, Component, _frames)

static const auto& FaceTexts() { return game::library::LocaleLibrary::Instance()->Locale()->windows; }
static engine::SpritePtr FindPicture(const char* atlas, const std::string& fileName) {
    return game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName(atlas, fileName);
}
static std::string KeysOf(const MarketLibItem& market) {
    return std::to_string(game::player::Price(market.price).GetHard());
}

// ---- Both kinds of cards

void FaceItem::Created() {
    listening += _chooseBtn->OnClick.Add([this](auto&) { Choose(); });
    listening += _buyBtn->OnClick.Add([this](auto&) { Buy(); });
}

// A picture that wasn't found hides the image altogether, so no empty one is drawn.
void FaceItem::ShowPicture(const engine::SpritePtr& picture) {
    _ico->object.SetActive(picture != nullptr);
    _ico->SetSprite(picture);
}

// Every part is set on each call, because a card is loaded again for other rows and would
// otherwise keep the look of the last one. Here isSold means that the card is for sale: it swaps
// the status label for the buy button and the price.
void FaceItem::ShowState(const std::string& status, bool canChoose, bool isChosen, bool isSold, bool isLocked) {
    _ownLable->SetText(status);
    _ownLable->object.SetActive(!isSold);
    _chooseBtn->object.SetActive(canChoose);
    _precheck->SetActive(isChosen);
    _buyBtn->object.SetActive(isSold);
    _priceBlock->SetActive(isSold);
    _hintOnPointer->SetEnabled(isLocked);
    _ico->SetGrey(isLocked ? 1 : 0);
}

void FaceItem::ShowChosen(const std::string& status) { ShowState(status, false, true, false, false); }
void FaceItem::ShowOwned(const std::string& status) { ShowState(status, true, false, false, false); }
void FaceItem::ShowLocked(const std::string& status, const std::string& hint) {
    ShowState(status, false, false, false, true);
    _hintOnPointer->SetText(hint);
}
// The empty status is never seen, as a card for sale hides that label. The currency icon goes with
// prices in keys only; a store price stands as bare text.
void FaceItem::ShowPrice(const std::string& price, bool inKeys) {
    ShowState({}, false, false, true, false);
    _priceLabel->SetText(price);
    _currencyIco->object.SetActive(inKeys);
}

void FaceItem::CloseChooser() { object.GetInParents<Window>()->Close(); }

// False means that nothing was taken or logged, so callers must hand out nothing. With a price of
// 50 the balance changes by -50, and the same -50 goes into the analytics record.
bool FaceItem::PayInKeys(const MarketLibItem& market, const char* what) {
    const int price = game::player::Price(market.price).GetHard();
    const auto findMore = [] {
        core::InternetChecker::IsConnectionAvailable() ? OpenBankWindow({}, {}, false) : TellNoInternet();
    };
    if (!MayTakeKeys(price, findMore)) return false;
    Player::Instance()->Money()->ChangeHardCount(-price);
    GameAnalyticsController::LogEvent(
        services::DropChangedMetaData({.type = "profile", .status = what, .stock = {.hard = -price}}));
    return true;
}

// ---- Pictures

void AvatarItem::Load(const game::library::Row<game::library::AvatarsLibItem>& avatar) {
    _avatarsLibItem = avatar;
    const auto& receipt = avatar->typeOfReceipt;
    _marketLibItem = receipt.type == "purchase" ? MarketLibrary::Instance()->GetItem(receipt.purchase) : nullptr;
    ShowPicture(FindPicture("AvatarsAtlas", avatar->fileName));
    // Drops the request of an earlier Load, so that a late answer can't put the player's own face
    // on a card that shows another picture by now.
    _ownFace = nullptr;
    // The atlas picture set above stays until the player's own arrives, and for good if the answer
    // is null.
    if (avatar->fileName == SOCIAL_PICTURE)
        _ownFace = GetPicture(160, 160, While(this, [this](const engine::SpritePtr& face) {
                                  if (face) ShowPicture(face);
                              }));
    ShowStatus();
}

void AvatarItem::ShowStatus() {
    const auto& texts = FaceTexts().avatar;
    const auto& avatars = *AvatarsController::Instance();
    const auto& receipt = _avatarsLibItem->typeOfReceipt;
    const int id = _avatarsLibItem->id, social = static_cast<int>(avatars.GetSocialAvatarId());
    const bool isEarned = receipt.type != "purchase" && receipt.type != "empty", isOwned = avatars.IsAvatarOwned(id);
    // A social avatar outranks the picture chosen in the game: with social id 7 only card 7 is
    // marked, whatever IsAvatarChosen says. An id of 0 means that there is none.
    if (social != 0 ? social == id : avatars.IsAvatarChosen(id)) return ShowChosen(texts.choosedItem);
    if (!isOwned && _marketLibItem) return ShowPrice(KeysOf(*_marketLibItem), true);
    // An earned picture is locked only while its achievement isn't met; once it is, the card can
    // be chosen even if IsAvatarOwned doesn't list it.
    if (!isOwned && isEarned && !Player::Instance()->CheckTargeting(receipt.achievement))
        return ShowLocked(texts.notAvailableItem, texts.lockHint);
    ShowOwned(isEarned ? texts.availableItem : texts.purchasedItem);
}

void AvatarItem::Choose() {
    auto& avatars = *AvatarsController::Instance();
    if (_avatarsLibItem->fileName == SOCIAL_PICTURE) {
        // Signing in answers later, so the callback holds the window and not this card. The avatar
        // changes on success either way, and the window is closed only if it is still there.
        return SignIn([chooser = engine::Ref<Window>(object.GetInParents<Window>())](bool isSignedIn) {
            if (!isSignedIn) return;
            AvatarsController::Instance()->ChangeAvatarsData(SocialAvatar::Facebook);
            if (chooser) chooser->Close();
        });
    }
    GameAnalyticsController::LogEvent(services::ProfileMetaData({.status = "change_avatar"}));
    // The social avatar has to be cleared too, since ShowStatus would go on preferring it to the
    // picture chosen here.
    avatars.ChangeAvatarsData(SocialAvatar::None);
    avatars.ChangeAvatarsData(_avatarsLibItem->id);
    CloseChooser();
}

void AvatarItem::Buy() {
    if (_marketLibItem && PayInKeys(*_marketLibItem, "buy_avatar")) Choose();
}

// ---- Frames

void FrameItem::Load(const game::library::Row<game::library::FramesLibItem>& frame) {
    _frameLibItem = frame;
    _marketLibItem = MarketLibrary::Instance()->GetItem(frame->marketId);
    // The bank row is looked up only without a market row, so at most one of the two is set and
    // keys win over real money. Buy relies on the same order.
    _bankLibItem = _marketLibItem ? nullptr : game::library::BankLibrary::Instance()->GetItem(frame->bankId);
    ShowPicture(FindPicture("FramesAtlas", frame->fileName));
    ShowStatus();
}

void FrameItem::ShowStatus() {
    const auto& texts = FaceTexts().frame;
    const auto& frames = *FramesController::Instance();
    if (frames.IsFrameChosen(_frameLibItem->id)) return ShowChosen(texts.choosedItem);
    if (!frames.IsFrameOwned(_frameLibItem->id)) {
        if (_marketLibItem) return ShowPrice(KeysOf(*_marketLibItem), true);
        if (_bankLibItem) return ShowPrice(game::meta::Purchases::Instance()->PriceOf(*_bankLibItem), false);
    }
    ShowOwned(texts.purchasedItem);
}

void FrameItem::Choose() {
    GameAnalyticsController::LogEvent(services::ProfileMetaData({.status = "change_frame"}));
    FramesController::Instance()->ChangeFramesData(_frameLibItem->id);
    CloseChooser();
}

// What is paid in the store belongs to the player, and is chosen, before this card hears of it.
void FrameItem::Buy() {
    if (_marketLibItem) {
        if (PayInKeys(*_marketLibItem, "buy_frame")) Choose();
    } else if (_bankLibItem) {
        // Unlike the purchase in keys, this one doesn't call Choose, which would choose the frame
        // a second time; only the window is left to close.
        BuyInStore({.item = _bankLibItem, .place = "frame_window"}, While(this, [this](bool bought) {
                       if (bought) CloseChooser();
                   }));
    }
}

}  // namespace ui
