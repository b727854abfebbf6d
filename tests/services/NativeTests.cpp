/*
 * Sends tracking answers as a phone would, in text, and checks the status that listeners get.
 */
#include <gtest/gtest.h>

#include "services/Outside.h"
#include "services/native/NativeModules.h"

namespace {

TEST(NativeMessages, TellWhetherThePlayerMayBeFollowed) {
    const services::Outside outside;
    const services::NativeMessages messages;
    std::vector<int> told;
    const Subscription listening = services::NativeMessages::OnDone_TrackingAuthorization.Add(
        [&](services::EAuthorizationStatus status) { told.push_back(static_cast<int>(status)); });
    // Numbers 3 and 1 pass; empty, wordy, negative or too large texts are still reported, as 0.
    for (const char* text : {"3", "1", "", "yes", "-1", "4"})
        outside.plugins->OnMessage("ATTrackingListener", "OnReceive_Status", text);
    EXPECT_EQ(told, std::vector({3, 1, 0, 0, 0, 0}));
}

}  // namespace
