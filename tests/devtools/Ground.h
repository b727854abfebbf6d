/*
 * Sets up a stage with the developers' tools and ways to reach them by touch. Members are built in
 * order, so the folder precedes the settings and the stage precedes its hand. The constructor's
 * body runs after them and can already let an admin in.
 */
#pragma once
#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"
#include "devtools/hud/HUDAccess.h"
#include "devtools/hud/HUDDelegate.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/device/Outside.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "engine/draw/Font.h"

// The developers' tools without any game around them, as while that is made anew.
struct ToolsAlone : testing::Test {
    ToolsAlone() {
        engine::Font::main =
            std::make_shared<engine::Font>(ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf"));
        LetIn("admin");
    }
    // The font is global and would otherwise outlive the test.
    ~ToolsAlone() override { engine::Font::main = nullptr; }
    void LetIn(const char* userType) {
        access.OnAuthorized(userType);
        // Waits both ways: until the tools are there for an admin, until they are gone for others.
        // The comparison needs a std::string, since two plain pointers would compare addresses.
        stage.RunUntil(
            [&] { return (engine::Hand::Find("DevTools") != nullptr) == (userType == std::string("admin")); });
        hand.Wait(0.1f);  // what opens by itself has gone
    }
    void OpenTool(const std::string& group, const std::string& tool) {
        // The tree may still be open from an earlier tool.
        if (!hand.Find("DevTools/Tree")) hand.Tap("DevTools/Open");
        hand.Tap("DevTools/Tree");
        hand.Tap("Tree/" + group);
        hand.Tap("Tree/" + tool);
        hand.Wait(0.1f);
    }

    TempFolder folder;
    engine::Stage stage{{.width = 540, .height = 960, .hidden = true}};
    engine::Hand hand{stage};
    const engine::ShippedFiles files{BuildDir() + "/content"};
    const engine::UserFolder user{folder.path};
    engine::Settings settings{engine::Folder(folder.path)};
    const std::shared_ptr<engine::StandIn> standIn = std::make_shared<engine::StandIn>();
    engine::Outside outside{standIn};
    devtools::HUDAccess access{false};
};
