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
    const game::host::NotificationService service;
    run.player.Lives()->ChangeLiveDatas(-2);
    phone->calls.clear();
    for (const char* event : {"pause", "quit"}) {
        SCOPED_TRACE(event);
        event == std::string("pause") ? run.hub.frame.onPause(true) : run.hub.frame.onQuit();
        EXPECT_THAT(std::vector(phone->calls.end() - 2, phone->calls.end()),
                    ElementsAre("Schedule 11 in 3600 s: Lives", "Schedule 12 in 172800 s: Come back"));
    }
    EXPECT_THAT(phone->calls, testing::Contains("Cancel 11")) << "before the second time";
    phone->calls.clear();
    run.hub.frame.onPause(false);
    EXPECT_THAT(phone->calls, ElementsAre("CancelDisplayed", "Cancel 11", "Cancel 12"));
    core::AppQuitUtil::isAppQuitting = false;
}

}  // namespace
