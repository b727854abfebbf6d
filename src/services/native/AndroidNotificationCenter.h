#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace services {

// A group of notifications that a phone's owner can silence, and how loud they are.
struct AndroidNotificationChannel {
    enum class EImportance { None = 0, Low = 2, Default = 3, High = 4 };

    std::string Id, Name;
    EImportance Importance = EImportance::Default;
    bool EnableLights = true, EnableVibration = true;
    // Pauses and buzzes in turn, in milliseconds.
    std::vector<int> VibrationPattern{100, 200, 300, 400, 500, 400, 300, 200, 400};
};

struct AndroidNotification {
    int Id = 0;
    std::string ChannelId, Title, TextContent;
    std::string SmallIcon, LargeIcon;  // pictures, by the names that they have in the phone's build
    // Seconds until the notification comes, and from one time to the next; 0: it comes once.
    int TimeToWait = 0, ShowInterval = 0;
    bool EnableLog = false, NoClearFlag = false;
    uint32_t Color = 0;  // one byte each for alpha, red, green and blue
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

    std::string _javaNotificationCenter;  // the name of the class by which the plug-in is called
};

}  // namespace services
