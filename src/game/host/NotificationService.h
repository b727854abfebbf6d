#pragma once
#include "base/Event.h"
#include "services/native/AndroidNotificationCenter.h"

namespace game::host {

// Reminds the player while the game is away: when all lives are back, and after some days. The device forgets them when
// the game returns.
class NotificationService {
public:
    NotificationService();

    void RunNotificationsLines();     // schedules all reminders: the player leaves
    void CancelNotificationsLines();  // takes back all reminders: the player has returned
    void CancelNotification(int id);  // takes back a reminder that hasn't been shown yet

private:
    static constexpr const char* SAVE_KEY = "notification_id";

    void Add(const std::string& identifier, int seconds, const std::string& smallIcon, const std::string& largeIcon);
    void ScheduleLifeNotification();

    services::AndroidNotificationCenter _androidNotificationCenter;
    std::vector<services::AndroidNotification> _pendingNotifications;
    Subscriptions _device;
};

}  // namespace game::host
