/*
 * Builds a scroll list from XML and checks that it makes do with a few items however many rows it
 * is given, yet has an item for whatever row is visible. The same tests run for a vertical and a
 * horizontal list, the direction being the test's parameter. Filling is watched through OnFill,
 * which the constructor hears before a test calls InitData, so the first fills are counted too.
 */
#include "ui/framework/InfiniteScroll.h"

#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/assets/GameAssetsController.h"
#include "ui/framework/UiCanvas.h"
#include "windows/Sample.h"

namespace {

using ui::InfiniteScroll;

struct LongList : testing::TestWithParam<const char*> {
    LongList() {
        Make("HintCard");
        filling = list->OnFill.Add([this](int index, engine::Object& item) {
            EXPECT_EQ(item.name, std::to_string(index));
            ++fills;
        });
    }
    // May be called again: list then points to the newest one, while the subscription made in the
    // constructor stays with the first.
    void Make(const std::string& row) {
        const std::string xml = std::string(R"(<rect name="List" size="990 990">
            <ScrollView viewport="View"/>
            <InfiniteScroll itemTemplate=")") +
                                row + R"(" type=")" + GetParam() + R"("/>
            <rect name="View" anchor="fill"><Mask/><rect name="Content" anchor="fill" pivot="0 1"/></rect></rect>)";
        const engine::Template parts("List", xml, "test", *game::assets::GameAssetsController::Instance()->MainUi());
        list = parts.Instantiate(ui::UiCanvas::Instance()->UiUpperLayer()).Get<InfiniteScroll>();
    }
    // Everything that is to be seen has its item.
    void ExpectWhole() {
        // Checks one direction only: a visible row needs an item, but an item may well exist for a
        // row just outside the view.
        for (int i = 0; i < list->Count(); ++i)
            if (list->IsVisible(i)) {
                EXPECT_TRUE(list->object.Find("View/Content/" + std::to_string(i))) << i;
            }
    }
    size_t Items() { return list->object.Find("View/Content")->Children().size(); }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    InfiniteScroll* list = nullptr;
    Subscription filling;
    int fills = 0;
};

TEST_P(LongList, HasOnlyAFewItemsAndFillsThemAnewOnTheWay) {
    list->InitData(200);
    EXPECT_LT(Items(), 10u);
    EXPECT_EQ(fills, static_cast<int>(Items()));
    ExpectWhole();
    list->MoveTo(100, 1);
    // Looking after single frames catches a gap that opens during the glide and is closed again by
    // its end.
    for (int frame = 0; frame < 40; ++frame) {
        ground.hand.Wait();
        ExpectWhole();
    }
    EXPECT_TRUE(list->IsVisible(100));
    // Row 100 is seen and 99 is not, so the move puts its target at the beginning of the view.
    EXPECT_FALSE(list->IsVisible(99));
    list->MoveToEnd(0);
    ground.hand.Wait(0.1f);
    EXPECT_TRUE(list->IsVisible(199));
    ExpectWhole();
    list->MoveTo(0, 0);
    ground.hand.Wait(0.1f);
    EXPECT_TRUE(list->IsVisible(0));
    ExpectWhole();

    // The list is set up again after scrolling, from 200 rows down to one, and must keep no items
    // of the longer one.
    list->InitData(1);
    EXPECT_EQ(Items(), 1u);
    list->RemoveLastItem();
    EXPECT_EQ(Items(), 0u);
}

TEST_P(LongList, IsEmptyWhereItsRowsHaveNoSize) {
    // Rows without extent give no number of rows that would fill the view, so the list has to stay
    // empty instead of making items for all 200.
    Make("WindowFrame");
    list->InitData(200);
    list->MoveToEnd(0);
    ground.hand.Wait(0.1f);
    EXPECT_EQ(Items(), 0u);
}

INSTANTIATE_TEST_SUITE_P(, LongList, testing::Values("Vertical", "Horizontal"));

}  // namespace
