#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace services {

// Where a phone's owner can silence them, and how loud they are.
struct AndroidNotificationChannel {
    enum class EImportance { None = 0, Low = 2, Default = 3, High = 4 };

    std::string Id, Name;
    EImportance Importance = EImportance::Default;
    bool EnableLights = true, EnableVibration = true;
    std::vector<int> VibrationPattern{100, 200, 300, 400, 500, 400, 300, 200, 400};  // ms, off and on
};

struct AndroidNotification {
    int Id = 0;
    std::string ChannelId, Title, TextContent;
    std::string SmallIcon, LargeIcon;      // by the names that the phone's build has for them
    int TimeToWait = 0, ShowInterval = 0;  // seconds, from now; how often it comes back, 0: never
    bool EnableLog = false, NoClearFlag = false;
    uint32_t Color = 0;  // alpha, red, green, blue
    bool UseCustomSmallView = false, UseTextWithCustomSmallView = false, UseLargeIconWithCustomSmallView = false;
    std::string SmallView, SmallViewBackground, SmallViewBackgroundElement, SmallViewIconElement, SmallViewTitleElement,
        SmallViewDescriptionElement;
};

// Hands reminders to the plug-in that shows them while the game is away.
class AndroidNotificationCenter {
public:
    static constexpr const char* NOTIFICATION_CENTER_CLASS = "orvex.twplugins.com.notification.NotificationCenter";

    void Initialize();
    void RegisterChannel(const AndroidNotificationChannel& channel) const;  // throws if it has no id or no name
    void ScheduleNotification(const AndroidNotification& notification) const;
    void CancelPendingNotification(int notificationId) const;
    void CancelDisplayedNotifications() const;

private:
    std::string CreateNotificationIntent(const AndroidNotification& notification) const;

    std::string _javaNotificationCenter;  // by which the plug-in knows it
};

}  // namespace services
