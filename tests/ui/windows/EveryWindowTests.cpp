/*
 * Takes every sample window through the same life in two languages: opened, turned, covered by an
 * alert, uncovered and closed. After the steps that leave it on top, the whole window is examined:
 * its opacity, the active form, the room its texts take and whether its lists can be touched. At
 * the end neither windows nor log troubles may remain.
 */
#include <gmock/gmock.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/ScrollView.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

// Each sample, in each language.
struct EveryWindow : testing::TestWithParam<std::tuple<const windows::Sample*, const char*>> {
    // The checks for full opacity and for vanished windows rely on this wait, so it has to outlast
    // the opening and closing movements.
    void Settle() { ground.hand.Wait(1.5f); }
    void Tap(const BaseWindow& window, const char* button) { ground.hand.Tap(window.object.name + "/" + button); }

    // It is seen once, in the form that fits, with all of its texts.
    void ExpectWhole(const BaseWindow& window) {
        EXPECT_EQ(WindowManager::Instance()->TopWindow(), &window);
        EXPECT_EQ(window.object.Get<engine::OpacityGroup>()->Opacity(), 1);
        // Only windows with two forms have twins to compare; for others the cast gives null and
        // the general checks suffice.
        if (auto* twins = dynamic_cast<const OrientableWindow*>(&window)) {
            const bool isVertical = ScreenWatcher::Instance()->IsVertical();
            EXPECT_EQ(twins->VerticalWindow().object.Active(), isVertical);
            EXPECT_EQ(twins->HorizontalWindow().object.Active(), !isVertical);
            EXPECT_EQ(twins->CurrentActiveWindow().object.Get<engine::OpacityGroup>()->Opacity(), 1);
        }
        ExpectWholeTexts(window.object);
        for (const engine::ScrollView* list : window.object.GetAllInChildren<engine::ScrollView>())
            if (list->IsRunning()) ExpectDragged(*list);
    }
    // Also between its rows, and on those that do nothing when they are touched.
    static void ExpectDragged(const engine::ScrollView& list) {
        const engine::Rectangle& seen = list.Viewport();
        // The points run along the diagonal of the viewport: 0.02 lies near one corner, 0.5 in the
        // middle and 0.98 near the opposite corner.
        for (const float part : {0.02f, 0.3f, 0.5f, 0.7f, 0.98f}) {
            const engine::Vec2 at = seen.LocalToScreen(seen.Area().Min() + seen.Area().Size() * part);
            const engine::Object* hit = engine::Pointers::Find(at);
            // The nearest scroll view above the touched object must be this very list. A cover on
            // top or a gap that catches no touch would leave the list impossible to drag there.
            EXPECT_TRUE(hit && hit->GetInParents<engine::ScrollView>() == &list)
                << list.object.name << " lies below " << (hit ? hit->name : "nothing");
        }
    }
    void ExpectWholeTexts(const engine::Object& object) {
        // Skips the whole branch, so the form that is not in use is never measured.
        if (!object.Active()) return;
        if (object.Get<engine::Mask>() && object.GetInParents<engine::InputField>()) return;  // typed text scrolls
        if (auto* label = object.Get<engine::Label>()) {
            // Compares the laid out text with its rectangle, allowing one unit of excess on each
            // axis: 101 in a room of 100 passes, 102 fails.
            const engine::Vec2 room = label->rectangle.Size(), taken = label->Laid().Size();
            EXPECT_TRUE(taken.x <= room.x + 1 && taken.y <= room.y + 1)
                << '"' << label->Text() << "\" takes " << taken.x << " by " << taken.y << " of " << room.x << " by "
                << room.y;
        }
        for (const engine::Object* child : object.Children()) ExpectWholeTexts(*child);
    }

    LogLines log;
    TempFolder user;
    windows::Ground ground{user.path, std::get<1>(GetParam())};
};

TEST_P(EveryWindow, TurnsIsCoveredAndGoesWithoutATrace) {
    const windows::Sample& sample = *std::get<0>(GetParam());
    log.clear();
    sample.open();
    Settle();
    WindowManager& manager = *WindowManager::Instance();
    // A Ref, so that after closing it can be asked whether the window still exists.
    const engine::Ref<BaseWindow> window = manager.TopWindow();
    ASSERT_TRUE(window);
    ExpectWhole(*window);
    ground.Hold(false);
    ExpectWhole(*window);

    OpenAlertWindow("", "", "", {}, true, false);
    Settle();
    // English closes the alert and the sample upright, Russian does so sideways; between them the
    // two languages tap the buttons of both forms. Comparing with a std::string compares the text
    // and not the pointers.
    ground.Hold(std::get<1>(GetParam()) == std::string("en"));  // each form has a cross of its own
    Tap(*manager.TopWindow(), "Ok");
    Settle();
    ExpectWhole(*window);

    // Samples that name no closing button are closed through the manager.
    if (sample.closedBy)
        Tap(*window, sample.closedBy);
    else
        manager.Close(*window);
    Settle();
    EXPECT_FALSE(window);
    EXPECT_FALSE(manager.HasOpenedWindows());
    EXPECT_EQ(UiCanvas::Instance()->WindowsLayer().Children().size(), 1u) << "the hider";
    EXPECT_TRUE(UiCanvas::Instance()->PendingWindowsLayer().Children().empty());
    EXPECT_THAT(log.Troubles(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, EveryWindow,
                         testing::Combine(testing::ValuesIn(windows::All()), testing::Values("en", "ru")),
                         [](const auto& test) {
                             // Test names may hold only letters, digits and underscores, so any
                             // other character of the sample's name becomes an underscore.
                             std::string name = std::get<0>(test.param)->name + "_" + std::get<1>(test.param);
                             std::ranges::replace_if(
                                 name, [](char letter) { return !std::isalnum(letter); }, '_');
                             return name;
                         });

}  // namespace
