#include "game/host/NotificationService.h"

#include "base/Text.h"
#include "core/Juggler.h"
#include "core/util/TimeUtil.h"
#include "engine/Random.h"
#include "engine/device/Settings.h"
#include "game/library/ControlLibrary.h"
#include "game/library/social/NotificationLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace game::host {

using player::Player;

NotificationService::NotificationService() {
    _device += core::Juggler::AddPauseHandler(
        [this](bool paused) { paused ? RunNotificationsLines() : CancelNotificationsLines(); });
    _device += core::Juggler::AddQuitHandler([this] { RunNotificationsLines(); });
    CancelNotificationsLines();
}

void NotificationService::Add(const std::string& identifier, int seconds, const std::string& smallIcon,
                              const std::string& largeIcon) {
    const auto item = library::NotificationLibrary::Instance()->GetItemByIdentifier(identifier);
    if (!item || item->text.empty()) return;
    const auto& text = item->text[engine::random::Below(static_cast<int>(item->text.size()))];
    _pendingNotifications.push_back({.id = text.uniqId,
                                     .title = text.title,
                                     .text = text.message,
                                     .seconds = seconds,
                                     .smallIcon = smallIcon,
                                     .largeIcon = largeIcon,
                                     .priority = item->priority,
                                     .staysWhenCleared = item->clearFlag});
}

void NotificationService::ScheduleLifeNotification() {
    const player::LiveController* lives = Player::Instance()->Lives();
    if (!lives || lives->IsFull()) return;
    const int period = library::ControlLibrary::Instance()->Client()->lives.autoIncrementTime;
    Add("lives.respawn", lives->GetTimeToAutoIncrement() + (lives->CountToFull() - 1) * period, "heart_w", "");
}

void NotificationService::RunNotificationsLines() {
    if (!Player::Instance()->Settings().IsNotificationsEnabled()) return;
    CancelNotificationsLines();  // who pauses may quit next, with other texts by chance
    ScheduleLifeNotification();
    for (const int days : {2, 3, 5, 7, 14, 30})
        Add("offline." + std::to_string(days) + "d", days * core::TimeUtil::SECONDS_PER_DAY, "cat_w", "cat");
    std::vector<std::string> ids;
    for (const auto& notification : std::exchange(_pendingNotifications, {})) {
        engine::Outside::Instance()->notifications->Schedule(notification);
        ids.push_back(std::to_string(notification.id));
    }
    if (!ids.empty()) engine::Settings::Instance()->Set(SAVE_KEY, text::Join(ids, ","));
}

void NotificationService::CancelNotificationsLines() {
    engine::Notifications& device = *engine::Outside::Instance()->notifications;
    device.CancelDisplayed();
    const std::string ids = engine::Settings::Instance()->Get(SAVE_KEY);
    if (ids.empty()) return;
    for (const auto id : text::Split(ids, ','))
        if (const auto number = text::ToNumber<int>(id)) device.Cancel(*number);
    engine::Settings::Instance()->Delete(SAVE_KEY);
}

}  // namespace game::host
