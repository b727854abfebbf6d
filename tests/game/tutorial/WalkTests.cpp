#include <gtest/gtest.h>

#include "TempFolder.h"
#include "tutorial/Walker.h"

namespace {

using tutorial::Visit;
using tutorial::Walker;

// A new row of the table needs nothing here.
TEST(TutorialWalk, EachStepIsReachedAndDoneAlsoWhileTheScreenTurns) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    for (const auto& head : Walker::Heads()) {
        const auto visits = walker.Walk(head, [&](int) { walker.Turn(); });
        for (const Visit& visit : visits) {
            EXPECT_TRUE(visit.isReached) << "step " << visit.id << " never comes";
            EXPECT_TRUE(visit.isDone) << "step " << visit.id << " doesn't end by what its hand shows";
        }
        EXPECT_TRUE(Walker::IsClosed(head)) << "the steps from " << head->id << " on would come again";
    }
}

}  // namespace
