/*
 * Schedules reminders with the Android notification centre when the game is paused or quits, and
 * cancels them when it resumes or starts. RunNotificationsLines gathers the reminders through Add
 * into a pending list, hands each to the centre and saves their ids in the settings.
 * CancelNotificationsLines reads these ids back, so that it also reaches reminders which an
 * earlier run of the program has scheduled.
 */
#include "game/host/NotificationService.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/Juggler.h"
#include "core/storage/Storage.h"
#include "core/util/TimeUtil.h"
#include "engine/Random.h"
#include "engine/device/Settings.h"
#include "game/library/ControlLibrary.h"
#include "game/library/social/NotificationLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace game::host {

using player::Player;

static constexpr const char* CHANNEL = "CommonGameChannel";

NotificationService::NotificationService() {
    _androidNotificationCenter.Initialize();
    _androidNotificationCenter.RegisterChannel(
        {.Id = CHANNEL, .Name = "Game channel", .Importance = services::AndroidNotificationChannel::EImportance::Low});
    _device += core::Juggler::AddPauseHandler(
        [this](bool paused) { paused ? RunNotificationsLines() : CancelNotificationsLines(); });
    _device += core::Juggler::AddQuitHandler([this] { RunNotificationsLines(); });
    // A fresh start isn't a return from a pause, so what the last run has scheduled is taken back
    // here.
    CancelNotificationsLines();
}

void NotificationService::Add(const std::string& identifier, int seconds, const std::string& smallIcon,
                              const std::string& largeIcon) {
    const auto item = library::NotificationLibrary::Instance()->GetItemByIdentifier(identifier);
    // An unknown identifier, or one without texts, adds nothing; the random choice below needs at
    // least one text.
    if (!item || item->text.empty()) return;
    const auto& text = item->text[engine::random::Below(static_cast<int>(item->text.size()))];
    _pendingNotifications.push_back({.Id = text.uniqId,
                                     .ChannelId = CHANNEL,
                                     .Title = text.title,
                                     .TextContent = text.message,
                                     .SmallIcon = smallIcon,
                                     .LargeIcon = largeIcon,
                                     .TimeToWait = seconds,
                                     .EnableLog = true,
                                     .NoClearFlag = item->clearFlag,
                                     .Color = 0x013AA9C3});
}

void NotificationService::ScheduleLifeNotification() {
    const player::LiveController* lives = Player::Instance()->Lives();
    if (!lives || lives->IsFull()) return;
    const int period = library::ControlLibrary::Instance()->Client()->lives.autoIncrementTime;
    // The first life comes after the time that is left, each further one after a full period: with
    // 600 s left, 3 lives missing and a period of 1800 s that makes 600 + 2 * 1800 = 4200 s.
    Add("lives.respawn", lives->GetTimeToAutoIncrement() + (lives->CountToFull() - 1) * period, "heart_w", "");
}

void NotificationService::RunNotificationsLines() {
    if (!Player::Instance()->Settings().IsNotificationsEnabled()) return;
    CancelNotificationsLines();  // who pauses may quit next, with other texts by chance
    ScheduleLifeNotification();
    // The identifiers are built from the number, from "offline.2d" to "offline.30d"; a day for
    // which the library has no item is left out by Add.
    for (const int days : {2, 3, 5, 7, 14, 30})
        Add("offline." + std::to_string(days) + "d", days * core::TimeUtil::SECONDS_PER_DAY, "cat_w", "cat");
    std::vector<std::string> ids;
    // The list is emptied as it is taken, or the next run would schedule these once more.
    for (const auto& notification : std::exchange(_pendingNotifications, {})) {
        const auto then = core::TimeUtil::TimestampToDateTime(core::TimeUtil::GetTimestamp() + notification.TimeToWait);
        logs::Info("Try to schedule notification id {}, show time = {}", notification.Id,
                   core::TimeUtil::GetDateTimeFormat("{2}/{1}/{0} {3}:{4}:{5}", then));
        _androidNotificationCenter.ScheduleNotification(notification);
        ids.push_back(std::to_string(notification.Id));
    }
    // Saved as one text such as "12,47", which CancelNotificationsLines splits again.
    if (!ids.empty()) core::PlayerPrefsStorage(nullptr).Save(SAVE_KEY, text::Join(ids, ","));
}

void NotificationService::CancelNotification(int id) { _androidNotificationCenter.CancelPendingNotification(id); }

void NotificationService::CancelNotificationsLines() {
    _androidNotificationCenter.CancelDisplayedNotifications();
    const std::string ids = engine::Settings::Instance()->Get(SAVE_KEY);
    if (ids.empty()) return;
    for (const auto id : text::Split(ids, ','))
        if (const auto number = text::ToNumber<int>(id)) CancelNotification(*number);
    engine::Settings::Instance()->Delete(SAVE_KEY);
}

}  // namespace game::host
