/*
 * Drives the notification plug-in through calls that name a class or object, a method and its
 * arguments, all as text. Initialize() has to come first: it stores the name to which most other
 * calls are addressed. To schedule a notification, an intent is made, filled with one call per
 * value and then handed over by its name. The values of the structs pass through the AsText
 * overloads on the way.
 */
#include "services/native/AndroidNotificationCenter.h"

#include <algorithm>
#include <stdexcept>

#include "base/Text.h"
#include "engine/device/Outside.h"

namespace services {

using EImportance = AndroidNotificationChannel::EImportance;

// The answer is text too: the name of an object for later calls, or empty if there is none to
// name.
static std::string CallPhone(const std::string& whom, const char* method, const std::vector<std::string>& texts = {}) {
    return engine::Outside::Instance()->plugins->Call(whom, method, texts);
}

// A PC has no objects to name.
static std::string ObjectOr(std::string object, const char* className) { return object.empty() ? className : object; }

// The overloads take exactly bool, int or a list. Another number type, such as uint32_t, fits bool
// and int equally well and won't compile without a cast.
static std::string AsText(bool value) { return value ? "true" : "false"; }
static std::string AsText(int value) { return std::to_string(value); }
static std::string AsText(const std::vector<int>& values) {
    std::vector<std::string> texts;
    for (const int value : values) texts.push_back(AsText(value));
    return text::Join(texts, ",");
}

void AndroidNotificationCenter::Initialize() {
    // If the plug-in names no object, the class name takes its place, so later calls still have an
    // addressee.
    _javaNotificationCenter = ObjectOr(CallPhone(NOTIFICATION_CENTER_CLASS, "InitializeImpl", {"currentActivity"}),
                                       NOTIFICATION_CENTER_CLASS);
}

void AndroidNotificationCenter::RegisterChannel(const AndroidNotificationChannel& channel) const {
    // Both tests come before the call, so a channel that is refused never reaches the plug-in.
    if (channel.Id.empty())
        throw std::invalid_argument("Cannot register notification channel, the channel Id is not set");
    if (channel.Name.empty())
        throw std::invalid_argument("Cannot register notification channel, the channel Name is not set");
    // The enum has gaps, and a cast can put any number into it. A value that isn't listed, such as
    // 1, is sent as Default, that is 3.
    constexpr EImportance Known[] = {EImportance::None, EImportance::Low, EImportance::Default, EImportance::High};
    const bool isKnown = std::ranges::count(Known, channel.Importance) > 0;
    CallPhone(_javaNotificationCenter, "RegisterChannel",
              {channel.Id, channel.Name, AsText(static_cast<int>(isKnown ? channel.Importance : EImportance::Default)),
               AsText(channel.EnableLights), AsText(channel.EnableVibration), AsText(channel.VibrationPattern)});
}

// The intent has to exist before it can be filled, since each putExtra is addressed to the name
// returned here.
std::string AndroidNotificationCenter::CreateNotificationIntent(const AndroidNotification& notification) const {
    std::string intent =
        ObjectOr(CallPhone(_javaNotificationCenter, "CreateNotificationIntent"), "android.content.Intent");
    // The keys are what the receiving side looks up, so renaming a field must leave its key alone.
    // The colour is cast to int and keeps its bits, so an opaque one turns negative: 0xFF0000FF is
    // sent as "-16776961".
    const std::pair<const char*, std::string> extras[] = {
        {"id", AsText(notification.Id)},
        {"channelId", notification.ChannelId},
        {"title", notification.Title},
        {"textContent", notification.TextContent},
        {"smallIcon", notification.SmallIcon},
        {"largeIcon", notification.LargeIcon},
        {"timeToWait", AsText(notification.TimeToWait)},
        {"showInterval", AsText(notification.ShowInterval)},
        {"enableLog", AsText(notification.EnableLog)},
        {"noClearFlag", AsText(notification.NoClearFlag)},
        {"color", AsText(static_cast<int>(notification.Color))},
        {"useCustomSmallView", AsText(notification.UseCustomSmallView)},
        {"useTextWithCustomSmallView", AsText(notification.UseTextWithCustomSmallView)},
        {"useLargeIconWithCustomSmallView", AsText(notification.UseLargeIconWithCustomSmallView)},
        {"smallView", notification.SmallView},
        {"smallViewBackground", notification.SmallViewBackground},
        {"smallViewBackgroundElement", notification.SmallViewBackgroundElement},
        {"smallViewIconElement", notification.SmallViewIconElement},
        {"smallViewTitleElement", notification.SmallViewTitleElement},
        {"smallViewDescriptionElement", notification.SmallViewDescriptionElement},
    };
    // One call for each of the 20 values; empty texts and zeros are sent as well.
    for (const auto& [key, value] : extras) CallPhone(intent, "putExtra", {key, value});
    return intent;
}

void AndroidNotificationCenter::ScheduleNotification(const AndroidNotification& notification) const {
    // Addressed to the class, but the intent is made through the stored name, so this too needs
    // Initialize() first.
    CallPhone(NOTIFICATION_CENTER_CLASS, "ScheduleNotification", {CreateNotificationIntent(notification)});
}

// Takes the number that the notification had as its Id when it was scheduled.
void AndroidNotificationCenter::CancelPendingNotification(int notificationId) const {
    CallPhone(_javaNotificationCenter, "CancelPendingNotification", {AsText(notificationId)});
}

void AndroidNotificationCenter::CancelDisplayedNotifications() const {
    CallPhone(_javaNotificationCenter, "CancelDisplayedNotifications");
}

}  // namespace services
