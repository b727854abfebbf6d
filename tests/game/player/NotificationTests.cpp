/*
 * Follows the phone's notifications through pause, quit and return. A table describes two of them,
 * NotificationService reacts to the events of the frame, and the recorded calls to the platform
 * show what was scheduled or cancelled.
 */
#include <gmock/gmock.h>

#include "PlayerRun.h"
#include "engine/device/Outside.h"
#include "game/host/NotificationService.h"
#include "game/player/resources/LiveController.h"

namespace {

using testing::ElementsAre;

TEST(Notifications, AreMadeWhenThePlayerLeavesAndForgottenWhenItIsBack) {
    TempFolder device;
    PlayerRun run(device.path, R"({"notificationMobile":[
        {"id":1,"name":"lives.respawn","text":[{"uniqId":11,"title":"Lives"}]},
        {"id":2,"name":"offline.2d","text":[{"uniqId":12,"title":"Come back"}]}]})");
    auto phone = std::make_shared<engine::StandIn>();
    engine::Outside outside(phone);
    // Nothing calls it directly; it has to be alive while the frame's events are raised.
    const game::host::NotificationService service;
    // Two lives short, so there is one to wait for.
    run.player.Lives()->ChangeLiveDatas(-2);
    const std::string center = services::AndroidNotificationCenter::NOTIFICATION_CENTER_CLASS;
    // Collects what follows the key in each matching call, closing bracket included, hence "11)"
    // below.
    const auto extras = [&](const std::string& key) {
        std::vector<std::string> values;
        const std::string call = "android.content.Intent.putExtra(" + key + ", ";
        for (const std::string& each : phone->calls)
            if (each.starts_with(call)) values.push_back(each.substr(call.size()));
        return values;
    };
    for (const char* event : {"pause", "quit"}) {
        SCOPED_TRACE(event);
        // Each event is judged by its own calls, so the cancelling found after the loop belongs to
        // quit.
        phone->calls.clear();
        event == std::string("pause") ? run.hub.frame.onPause(true) : run.hub.frame.onQuit();
        EXPECT_THAT(extras("id"), ElementsAre("11)", "12)"));
        EXPECT_THAT(extras("timeToWait"), ElementsAre("3600)", "172800)"));
        EXPECT_EQ(phone->calls.back(), center + ".ScheduleNotification(android.content.Intent)");
    }
    EXPECT_THAT(phone->calls, testing::Contains(center + ".CancelPendingNotification(11)")) << "before the second time";
    phone->calls.clear();
    run.hub.frame.onPause(false);
    EXPECT_THAT(phone->calls,
                ElementsAre(center + ".CancelDisplayedNotifications()", center + ".CancelPendingNotification(11)",
                            center + ".CancelPendingNotification(12)"));
    // A static flag outlasts the test, which has raised the quit event.
    core::AppQuitUtil::isAppQuitting = false;
}

}  // namespace
