/*
 * Builds small progress bars from templates written in the tests and measures how wide their
 * filling part becomes for given values. The fixture wraps a bar's fields and its filler in a
 * common frame with a track and a label, puts the result on a canvas and hands back the bar's
 * component. The tests then set values and compare widths in units of the 400-wide track, or read
 * the label.
 */
#include <gtest/gtest.h>

#include "NoAssets.h"
#include "core/Hub.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Template.h"
#include "ui/components/bars/AutoeventProgressbar.h"
#include "ui/components/bars/ImageFilledProgressbar.h"
#include "ui/components/bars/Progressbar.h"
#include "ui/components/bars/SlicedFilledProgressbar.h"

namespace {

// On a track of 400 units.
struct Bars : testing::Test {
    // The fields are the component's tag without its brackets, and it must be of the type asked
    // for. The filler has to be named "Fill", as the measuring below looks it up by that name.
    template <class Bar>
    Bar& Make(const std::string& fields, const std::string& filler) {
        const std::string xml = "<rect size=\"400 40\"><" + fields + "/><rect name=\"Track\" anchor=\"fill\"/>" +
                                filler + "<rect name=\"Text\"><Label/></rect></rect>";
        return *engine::Template("Bar", xml, "", assets).Instantiate(canvas).template Get<Bar>();
    }
    static float Width(const engine::Component& bar) {
        return engine::Rectangle::Of(*bar.object.Find("Fill"))->Size().x;
    }
    Hub hub;
    NoAssets assets;
    // Belongs to the world's root and not to the fixture, which holds only a reference.
    engine::Object& canvas = engine::World::Root().AddChild("Canvas").Add<engine::Canvas>().object;
};

TEST_F(Bars, OneForAGoalKeepsItsRoundEnds) {
    auto& bar = Make<ui::Progressbar>(
        R"(Progressbar fillerTransform="Track" fillerImageTransform="Fill" fillerImageLayout="Fill")",
        R"(<rect name="Fill" anchor="left" size="60 40"><LayoutElement minSize="60 40"/></rect>)");
    bar.Load(0, 50);
    // The filler is 60 wide when empty and shares out the remaining 340: 25 of 50 gives 60 + 170 =
    // 230. Values beyond the goal stop at the full 400.
    for (const auto& [value, width] : {std::pair(0, 60), {25, 230}, {50, 400}, {70, 400}}) {
        bar.UpdateValue(static_cast<float>(value));
        EXPECT_EQ(Width(bar), static_cast<float>(width)) << value;
    }
    bar.UpdateValue(20);
    // Adds to the current value, so 20 + 5 gives the same width as 25 above.
    bar.UpdateDeltaValue(5);
    EXPECT_EQ(Width(bar), 230);
}

TEST_F(Bars, OneThatIsDrawnBackAlwaysShowsALittle) {
    auto& bar = Make<ui::AutoeventProgressbar>(
        R"(AutoeventProgressbar backgroundTransform="Track" fillerImg="Fill" minFillAmount="0.1")",
        R"(<rect name="Fill" anchor="fill"><Picture/></rect>)");
    // The least share, 0.1 of 400, holds before any value is set. It is a floor and not an
    // addition, since one half then gives 200 and not more.
    EXPECT_EQ(Width(bar), 40);
    bar.SetValue(0.5f);
    EXPECT_EQ(Width(bar), 200);
    bar.ForceComplete();
    EXPECT_EQ(Width(bar), 400);
}

TEST_F(Bars, OneGrowsFromTheSideThatItsTemplateSays) {
    auto& bar = Make<ui::SlicedFilledProgressbar>(
        R"(SlicedFilledProgressbar backgroundTransform="Track" fillerImg="Fill" fillOrigin="Right" fillAmount="0.25")",
        R"(<rect name="Fill" size="400 40"><Picture/></rect>)");
    const engine::Rectangle& filler = *engine::Rectangle::Of(*bar.object.Find("Fill"));
    EXPECT_EQ(filler.Size().x, 100);
    // The position is measured from the middle of the track, so its right end lies at half of 400.
    // A quarter that grew from the left would end at -100.
    EXPECT_EQ(filler.AnchoredPosition().x + filler.Area().Max().x, 200) << "the right end of the track";
}

TEST_F(Bars, OneTellsThePercentage) {
    auto& bar = Make<ui::ImageFilledProgressbar>(R"(ImageFilledProgressbar filler="Fill" progressLabel="Text")",
                                                 R"(<rect name="Fill" anchor="fill"><Picture kind="Filled"/></rect>)");
    bar.SetValue(0.257f);
    // The percentage is cut off and not rounded, so 25.7 shows as 25, while the bar keeps the
    // exact value.
    EXPECT_EQ(bar.object.Find("Text")->Get<engine::Label>()->Text(), "25%");
    EXPECT_EQ(bar.Value(), 0.257f);
}

}  // namespace
