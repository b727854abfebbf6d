#include "game/app/WelcomeScreen.h"

#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"

namespace {

using engine::Hand;

TEST(WelcomeScreen, HasALogoForEachLanguage) {
    const TempFolder device;
    engine::Stage stage({.width = 270, .height = 480, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = device.path, .silent = true, .locale = "en"},
                            {});
    stage.RunUntil([] { return Hand::Find("WelcomeScreen/LogoVer") != nullptr; });
    stage.Run(0.1f);
    const auto logo = [] { return Hand::Find("WelcomeScreen/LogoVer")->Get<engine::Picture>()->Sprite()->name; };
    EXPECT_EQ(logo(), "logo");
    for (const auto& [language, shown] : {std::pair("ru", "logoRu"), {"of nobody", "logo"}}) {
        game::app::WelcomeScreen::Instance()->ChangeLogoFromLocaleForWeb(language);
        EXPECT_EQ(logo(), shown) << language;
    }
}

}  // namespace
