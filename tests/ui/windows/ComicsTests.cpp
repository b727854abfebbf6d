/*
 * Plays the comics overlay through its life: slides come in one by one, a callback says they are
 * all there, and a button or a call to Continue takes the overlay away. The tests step the stage
 * until a state is reached and count the callbacks, since both turning the device and missing
 * slides could make them come twice or not at all. NewZone waits for the player, while Loader
 * waits for the code that opened it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "TempFolder.h"
#include "core/Juggler.h"
#include "engine/device/AudioSource.h"
#include "engine/scene/World.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/scenes/Music.h"
#include "ui/windows/screen/ComicsOverlay.h"
#include "windows/Sample.h"

namespace {

using ui::ComicsOverlay;
using Type = ComicsOverlay::EComicsType;

struct Comics : testing::Test {
    static bool IsSeen(const char* name) { return engine::Hand::Find(name) != nullptr; }
    // Counts the slides whose frame is active. It gives 0 when the container doesn't exist yet, so
    // it can be polled while the slides are loading.
    static long SeenSlides(const char* name) {
        const engine::Object* slides = engine::Hand::Find(name);
        return slides ? std::ranges::count_if(slides->Children(), [](auto* it) { return it->Find("Frame")->Active(); })
                      : 0;
    }
    // The folder comes before ground, which needs its path, and hand refers into ground, so this
    // order has to stay.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Hand& hand = ground.hand;
    // How often the overlay has reported its slides, and how often it has reported the end after
    // Continue. The callbacks capture the fixture, so these outlive the calls.
    int shown = 0, continued = 0;
};

TEST_F(Comics, ANewZoneIsToldOfUntilThePlayerGoesOn) {
    const int zone = game::library::ZoneLibrary::Instance()->FirstZone()->id;
    ui::ShowComicsOverlay(zone, Type::NewZone, [this] { ++shown; });
    ground.stage.RunUntil([] { return SeenSlides("ComicsSlides_v_1") == 1; });
    EXPECT_EQ(shown, 0);
    // Presses at the button's place by position, because Tap throws on something that can't be
    // tapped yet. The early press must not skip the slides: all three still come.
    hand.PressAt(engine::Hand::PlaceOf(*engine::Hand::Find("ComicsOverlay/Continue")));  // before it is there
    hand.Release();
    ground.stage.RunUntil([this] { return shown > 0; });
    EXPECT_EQ(SeenSlides("ComicsSlides_v_1"), 3);
    EXPECT_EQ(hand.Read("ComicsOverlay/Title"), "Next stop: Sunny Terrace!");
    hand.Wait(0.6f);
    hand.Tap("ComicsOverlay/Continue");
    hand.Wait(1);
    EXPECT_FALSE(IsSeen("ComicsOverlay"));
    EXPECT_EQ(shown, 1);
}

// Also one that is asked for when the frame's animations have been played.
TEST_F(Comics, NothingIsSeenOfThemBeforeTheyComeIn) {
    const int zone = game::library::ZoneLibrary::Instance()->FirstZone()->id;
    const auto show = [&] { ui::ShowComicsOverlay(zone, Type::Loader, [this] { ++shown; }); };
    show();
    ground.stage.RunUntil([this] { return shown > 0; });  // from now on the slides are at hand
    // The handler drops its own subscription, so the second overlay is asked for once.
    Subscription once = core::Juggler::AddLateUpdateHandler([&] {
        show();
        once = nullptr;
    });
    // Ten steps of 0.01 cover the frames in which slides that are already loaded could flash up
    // before their animation starts.
    for (int frame = 0; frame < 10; ++frame) {
        ground.stage.Run(0.01f);
        EXPECT_EQ(SeenSlides("ComicsSlides_v_1"), 0) << frame;
        EXPECT_EQ(engine::OpacityGroup::Opacity(engine::Hand::Find("ComicsOverlay/Back")), 0) << frame;
    }
}

// Its own piece takes the place of the map's, which comes back afterwards.
TEST_F(Comics, ANewZoneIsToldOfToOnePieceOfMusic) {
    // Joins the first four letters of every theme that is playing. Two at once would give
    // something like "map_win_", so comparing with one name also shows that the other has stopped.
    const auto heard = [] {
        std::string pieces;
        for (const auto* source : engine::World::Root().GetAllInChildren<engine::AudioSource>())
            if (source->IsPlaying() && source->Clip()->name.find("theme") != std::string::npos)
                pieces += source->Clip()->name.substr(0, 4);
        return pieces;
    };
    game::scenes::PlayMapMusic();
    hand.Wait(1);
    EXPECT_EQ(heard(), "map_");
    auto& overlay = ui::ShowComicsOverlay(game::library::ZoneLibrary::Instance()->FirstZone()->id, Type::NewZone, {});
    hand.Wait(1);
    EXPECT_EQ(heard(), "win_");
    overlay.Hide();
    hand.Wait(1);
    EXPECT_EQ(heard(), "map_");
}

TEST_F(Comics, ATurnBringsOtherSlidesAndTellsNothingTwice) {
    ui::ShowComicsOverlay(game::library::ZoneLibrary::Instance()->FirstZone()->id, Type::Loader, [this] { ++shown; });
    ground.stage.RunUntil([this] { return shown > 0; });
    ground.Hold(false);
    // The turned screen has its own set of slides. They are shown, but shown stays at 1, because
    // the overlay has reported already.
    ground.stage.RunUntil([] { return SeenSlides("ComicsSlides_h_1") == 3; });
    hand.Wait(1);
    EXPECT_FALSE(IsSeen("ComicsSlides_v_1"));
    EXPECT_EQ(shown, 1);
}

TEST_F(Comics, ThatIsLockedStaysSoWhenTheDeviceTurns) {
    // The callback uses this pointer, which is set when ShowComicsOverlay returns, so the callback
    // has to come later than that.
    ui::ComicsOverlay* overlay = nullptr;
    const int zone = game::library::ZoneLibrary::Instance()->FirstZone()->id;
    overlay = &ui::ShowComicsOverlay(zone, Type::NewZone, [&] {
        overlay->LockContinueButton();
        ++shown;
    });
    ground.stage.RunUntil([this] { return shown > 0; });
    ground.Hold(false);
    ground.stage.RunUntil([] { return SeenSlides("ComicsSlides_h_1") == 3; });
    hand.Wait(2);
    // The lock belongs to the overlay and not to one layout, so the button stays out of reach
    // after the turn.
    EXPECT_ANY_THROW(hand.Tap("ComicsOverlay/Continue"));
    overlay->UnlockContinueButton();
    hand.Tap("ComicsOverlay/Continue");
}

TEST_F(Comics, ACurtainHasNeitherTitleNorButtonAndGoesWhenItIsTold) {
    const int zone = game::library::ZoneLibrary::Instance()->LastZone()->id;
    auto& overlay = ui::ShowComicsOverlay(zone, Type::Loader, [this] { ++shown; });
    ground.stage.RunUntil([this] { return shown > 0; });
    EXPECT_FALSE(IsSeen("ComicsOverlay/Title"));
    EXPECT_FALSE(IsSeen("ComicsOverlay/Continue"));
    // However long it is left alone, the curtain stays until Continue is called; that then closes
    // it and reports once.
    hand.Wait(1);
    EXPECT_EQ(continued, 0);
    overlay.Continue([this] { ++continued; });
    hand.Wait(1);
    EXPECT_EQ(continued, 1);
    EXPECT_FALSE(IsSeen("ComicsOverlay"));
}

// An unknown zone has no bundle, and the bundle of one whose place in the saga has changed lacks the slides for that.
TEST_F(Comics, WithoutSlidesNobodyWaitsForEver) {
    using game::library::ZoneLibrary;
    // A copy, so it remains valid when Load replaces the library. The new library holds this one
    // zone, which leaves 999 unknown.
    auto moved = *ZoneLibrary::Instance()->FirstZone();
    moved.order = 6;
    ZoneLibrary::Instance()->Load(std::make_shared<std::vector<game::library::ZoneLibItem>>(1, moved));
    for (const int zone : {999, moved.id}) {
        // Has to start from 0 again, or the wait for the second zone would be over at once. The
        // other counter runs on and reaches 2.
        shown = 0;
        auto& overlay = ui::ShowComicsOverlay(zone, Type::Loader, [this] { ++shown; });
        hand.WaitUntil([this] { return shown > 0; }, 5);
        overlay.Continue([this] { ++continued; });
        hand.Wait(1);
        EXPECT_FALSE(IsSeen("ComicsOverlay")) << zone;
    }
    EXPECT_EQ(continued, 2);
}

}  // namespace
