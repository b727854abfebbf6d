/*
 * Checks how the audio controller fades music, obeys the switches and shares sources. The fixture
 * registers two databases and starts the controller with its own switches. A test then plays clips
 * for a component, lets the hub run some steps and looks at the source, which it finds in the
 * world by the name of the component's class. The controller is static, so each test has to
 * dispose of it.
 */
#include <gtest/gtest.h>

#include "Hub.h"
#include "LogLines.h"
#include "Places.h"
#include "base/File.h"
#include "core/audio/AudioController.h"

namespace {

using namespace core;
using engine::AudioSource;
using EType = AudioController::EType;

struct Switches final : BaseSettingsController {
    bool IsMusicEnabled() const override { return music; }
    bool IsSoundsEnabled() const override { return sounds; }
    // CallOnChanged is how the controller learns of the change. Setting the field alone would
    // leave the music as it is.
    void SetMusicEnabled(bool enabled) override {
        music = enabled;
        CallOnChanged();
    }
    void SetSoundsEnabled(bool enabled) override {
        sounds = enabled;
        CallOnChanged();
    }
    bool music = true, sounds = true;
};

struct Screen : engine::Component {};
struct Panel : engine::Component {};

struct AudioTest : testing::Test {
    AudioTest() {
        const std::string click = ReadFile(SourceDir() + "/content/sounds/effects/click.ogg");
        // All clips hold the same sound and differ only in name, which is what the tests compare.
        auto clip = [&](const char* name) { return std::make_shared<engine::AudioClip>(name, click); };
        // The empty entry, and "theme" standing in both databases, are there to be coped with.
        AudioController::AddDatabase(std::make_shared<AudioDatabase>(AudioDatabase{"a", {nullptr, clip("theme")}}));
        AudioController::AddDatabase(
            std::make_shared<AudioDatabase>(AudioDatabase{"b", {clip("theme"), clip("other"), clip("click")}}));
        AudioController::Init(switches);
    }
    // Runs before the members are destroyed, so the switches still exist while the controller lets
    // go of them.
    ~AudioTest() override { AudioController::Dispose(); }

    template <class T>
    T& Make() {
        return engine::World::Root().AddChild("object").Add<T>();
    }
    // Call it only after PlayClip for that class: the source is made there, and before that Find
    // returns null.
    AudioSource& Shared(const std::string& owner) {
        return *engine::World::Find(owner + "_AudioSource")->Get<AudioSource>();
    }

    Switches switches;
    Hub hub;
    LogLines log;
    Screen& screen = Make<Screen>();
};

TEST_F(AudioTest, MusicFadesWithItsSwitch) {
    AudioController::PlayClip(screen, "theme", 0.3f, true, EType::Music);
    AudioSource& source = Shared("Screen");
    hub.Run(1);
    // The volume climbs in steps and stops at the one asked for: 0.2 after the first step, 0.3 and
    // no more after six.
    EXPECT_FLOAT_EQ(source.Volume(), 0.2f);
    hub.Run(5);
    EXPECT_FLOAT_EQ(source.Volume(), 0.3f);

    switches.SetMusicEnabled(false);
    // On the way down the volume is at 0 after nine steps while the source still plays; the tenth
    // stops it.
    hub.Run(9);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Volume(), 0);
    hub.Run(1);
    EXPECT_FALSE(source.IsPlaying());

    AudioController::PlayClip(screen, "other", 0.3f, true, EType::Music);
    EXPECT_FALSE(source.IsPlaying()) << "it waits for the switch";
    switches.SetMusicEnabled(true);
    hub.Run(20);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Clip()->name, "other");
    EXPECT_FLOAT_EQ(source.Volume(), 0.7f);
}

TEST_F(AudioTest, NewMusicOutlivesTheFadeOfTheOld) {
    AudioController::PlayClip(screen, "theme", 0.7f, true, EType::Music);
    hub.Run(10);
    AudioController::StopMusic(false);
    // The fade of the old music is under way here. Its end must not stop the clip that starts next
    // in the same source.
    hub.Run(3);
    AudioController::PlayClip(screen, "other", 0.7f, true, EType::Music);
    hub.Run(20);
    EXPECT_TRUE(Shared("Screen").IsPlaying());
    EXPECT_FLOAT_EQ(Shared("Screen").Volume(), 0.7f);
}

TEST_F(AudioTest, ComponentsOfAClassShareASourceUnlessTheirObjectHasOne) {
    AudioController::PlayClip(Make<Panel>(), "click", 1, false, EType::Sound);
    AudioController::PlayClip(Make<Panel>(), "other", 1, false, EType::Sound);
    // Two panels on different objects used one source, so the second clip took the place of the
    // first.
    EXPECT_EQ(Shared("Panel").Clip()->name, "other");
    auto& own = screen.object.Add<AudioSource>();
    AudioController::PlayClip(screen, "click", 1, false, EType::Sound);
    EXPECT_TRUE(own.IsPlaying());
    EXPECT_EQ(engine::World::Find("Screen_AudioSource"), nullptr);

    // Stopping music leaves sounds alone. Their own switch silences them at once, with no step of
    // the hub, whereas music fades.
    AudioController::StopMusic(true);
    EXPECT_TRUE(Shared("Panel").IsPlaying());
    switches.SetSoundsEnabled(false);
    EXPECT_FALSE(Shared("Panel").IsPlaying());
    AudioController::PlayClip(Make<Panel>(), "click", 1, false, EType::Sound);
    EXPECT_FALSE(Shared("Panel").IsPlaying());

    // This panel has played nothing itself; being of the same class is enough to remove the shared
    // source.
    EXPECT_TRUE(AudioController::UnloadClip(Make<Panel>(), true));
    EXPECT_EQ(engine::World::Find("Panel_AudioSource"), nullptr);
}

TEST_F(AudioTest, UnknownClipIsNamedInTheLog) {
    // Names are matched with their case, so "Theme" does not find "theme". The source is made all
    // the same, but holds no clip.
    AudioController::PlayClip(screen, "Theme", 1, false, EType::Sound);
    EXPECT_EQ(log.Last(), "W: Can't find clipName=Theme in audiobaseCatalog");
    EXPECT_EQ(Shared("Screen").Clip(), nullptr);
    AudioController::RemoveDatabase("b");
    AudioController::RemoveDatabase("b");
    EXPECT_EQ(log.Last(), "W: Can't find Audiobase with name=b");
    // A second start only leaves a warning in the log.
    AudioController::Init(switches);
    EXPECT_EQ(log.Last(), "W: AudioController already initialized");
}

}  // namespace
