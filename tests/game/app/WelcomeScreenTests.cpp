/*
 * Starts the whole app in a hidden window and checks what the player sees: the logo for a
 * language, and that the pictures of three screens cover a nearly square window. The stage has to
 * run until a screen is there before anything can be looked up or photographed.
 */
#include "game/app/WelcomeScreen.h"

#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "ui/windows/screen/ComicsOverlay.h"
#include "ui/windows/screen/LoaderOverlay.h"

namespace {

using engine::Hand;

TEST(WelcomeScreen, HasALogoForEachLanguage) {
    // Declared first and so removed last, after the session that keeps its files there.
    const TempFolder device;
    engine::Stage stage({.width = 270, .height = 480, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = device.path, .silent = true, .locale = "en"},
                            {});
    stage.RunUntil([] { return Hand::Find("WelcomeScreen/LogoVer") != nullptr; });
    stage.Run(0.1f);
    // Looks the object up at each call, so it tells the sprite shown at that moment.
    const auto logo = [] { return Hand::Find("WelcomeScreen/LogoVer")->Get<engine::Picture>()->Sprite()->name; };
    EXPECT_EQ(logo(), "logo");
    // The unknown language comes after Russian, so the check also proves that the logo changes
    // back.
    for (const auto& [language, shown] : {std::pair("ru", "logoRu"), {"of nobody", "logo"}}) {
        game::app::WelcomeScreen::Instance()->ChangeLogoFromLocaleForWeb(language);
        EXPECT_EQ(logo(), shown) << language;
    }
}

// Behind each is one colour, of which nothing is to be seen beside it.
TEST(WelcomeScreen, FillsNearlySquareWindowsAsCurtainAndComicsDo) {
    const TempFolder device;
    engine::Stage stage({.width = 299, .height = 300, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = device.path, .silent = true, .locale = "en"},
                            {});
    stage.RunUntil([] { return Hand::Find("WelcomeScreen/PlayBtn") != nullptr; });
    const auto expectNo = [&](const char* color) {
        for (const bool isUpright : {true, false}) {
            stage.window.SetSize(isUpright ? 299 : 300, isUpright ? 300 : 299);
            Hand(stage).Wait(2);
            const engine::Image seen = stage.window.Screenshot();
            // Of the 299 pixels across the shorter side, 6 and 292 lie equally far from either
            // edge. Three points along each edge are looked at, once upright and once lying.
            for (const int edge : {6, 292})
                for (const int along : {50, 150, 250})
                    EXPECT_NE(isUpright ? seen.At(edge, along) : seen.At(along, edge), engine::ReadColor(color))
                        << color << (isUpright ? " upright" : " lying") << " at " << edge << ", " << along;
        }
    };
    expectNo("#000000");
    ui::LoaderOverlay::CloseAtOnce(ui::LoaderOverlay::EType::Map);
    expectNo("#0d4b86");
    bool isShown = false;
    ui::ShowComicsOverlay(2, ui::ComicsOverlay::EComicsType::Loader, [&] { isShown = true; });
    // The callback tells that the comics are up; before that the screenshot could still show the
    // curtain.
    stage.RunUntil([&] { return isShown; });
    expectNo("#fff6de");
}

}  // namespace
