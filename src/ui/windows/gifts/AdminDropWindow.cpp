/*
 * Opens a window with a gift and makes the gift the player's on closing. Both open functions pack
 * the drops and a take function into one shared Gift, whose isTaken flag lets it be taken once.
 * Close sets that flag, calls take for a transaction number, sends the pictures flying under it,
 * and closes the root window when the flight is complete.
 */
#include "ui/windows/gifts/AdminDropWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"
#include "ui/components/rewards/GameHudDropController.h"

namespace ui {

using game::player::DropItem;
using game::player::Drops;
using game::player::Player;
using Gift = AdminDropWindow::Gift;

COMPONENT(AdminDropWindow, Window, _title, _description, _takeBtn, _dropLayout, _rewardDropItem)

// Other currencies and lives come without a picture.
static std::vector<DropItem> PicturedItems(const Drops& drops) {
    std::vector<DropItem> items;
    // A zero amount adds no picture. What is left out here is still given, because Close passes on
    // the whole of _gift->drops.
    if (const DropItem keys = drops.GetMoneyDropByCurrencyId(game::shared::HardCurrency); keys.value > 0)
        items.push_back(keys);
    items.insert(items.end(), drops.boosts.begin(), drops.boosts.end());
    if (drops.infiniteLives.value > 0) items.push_back(drops.infiniteLives);
    return items;
}

void AdminDropWindow::Load(const IWindowArgs& args) {
    const auto& window = dynamic_cast<const AdminDropWindowArgs&>(args);
    _title->SetText(window.Title);
    _description->SetText(window.Description);
    _takeBtn->SetText(Texts<game::library::GiftTexts>().updateReward.takeButton);
    _gift = window.gift;
    for (const DropItem& item : PicturedItems(_gift->drops)) {
        _items.emplace_back(_rewardDropItem->Instantiate(*_dropLayout).Get<DropGroup>());
        _items.back()->Load(item);
    }
    if (_items.size() <= 3) _dropLayout->transform.SetScale({1, 1, 1});  // more have to be smaller, as in the template
}

void AdminDropWindow::AttachListeners() {
    listeners += _takeBtn->OnClick.Add([this](auto&) { Close(); });
}

void AdminDropWindow::Close() {
    // A second call, from another tap or from the other twin, finds the flag set and does nothing.
    if (std::exchange(_gift->isTaken, true)) return;
    listeners.clear();
    // With nothing to picture, the flight starts from the layout itself; otherwise there is one
    // starting point per item, in the order of _items.
    std::vector<engine::Vec3> from{_dropLayout->transform.WorldPosition()};
    if (!_items.empty()) from.clear();
    for (const auto& item : _items) {
        from.push_back(item->object.transform.WorldPosition());
        item->Hide();
    }
    // The window may be gone before the flight ends, so the callback holds a Ref to the root and
    // tests it.
    const engine::Ref<BaseWindow> root = &Root();
    auto& flights = *GameHudDropController::Instance();
    flights.ShowHudDrop(_gift->drops, from, _gift->take(), flights.TenthOf(_gift->drops)).OnComplete([root] {
        if (root) root->Close();
    });
}

static void OpenGift(const std::string& title, const std::string& text, std::shared_ptr<Gift> gift,
                     core::Action onClosed) {
    AdminDropWindow::AdminDropWindowArgs args;
    args.Title = title;
    args.Description = text;
    args.gift = std::move(gift);
    args.CloseCallback = std::move(onClosed);
    GameWindowManager::OpenWindow<AdminDropWindow>("AdminDropWindow", args);
}

static int Give(const Drops& drops) { return Player::Instance()->Drop()->ApplyAnimatedDrop(drops); }

void OpenAdminDropWindow(const std::string& title, const std::string& text, const Drops& drops,
                         std::optional<int> transaction, core::Action onClosed) {
    // A known transaction means that the drops are the player's already, so take just returns its
    // number; otherwise take gives them.
    const auto gift = std::make_shared<Gift>(Gift{drops, [=] { return transaction ? *transaction : Give(drops); }});
    OpenGift(title, text, gift, [=] {
        // Here the window has ended without Close, so the parts are applied under the known
        // transaction, without a flight.
        if (!std::exchange(gift->isTaken, true) && transaction)  // a level has begun meanwhile
            for (const DropItem& part : drops.Items()) Player::Instance()->Drop()->ApplyDropPart(part, *transaction);
        if (onClosed) onClosed();
    });
}

void OpenRewardWindow(const game::library::RewardLibItem& reward, core::Action onClosed) {
    const Drops drops(reward.drop);
    // The id is recorded together with the giving, so a window that ends untaken leaves neither
    // behind.
    auto take = [drops, id = reward.id] {
        Player::Instance()->GetData().rewards.push_back(id);
        return Give(drops);
    };
    OpenGift(reward.title, reward.text, std::make_shared<Gift>(Gift{drops, take}), std::move(onClosed));
}

}  // namespace ui
