/*
 * Packs the content with a neighbouring program, then paints one template, prints the sizes of the
 * tables, or gathers complaints and prints them. In a full check LibraryCheck has to go first,
 * because CheckBundles uses the zones and pictures that it collects. Show and CheckBundles each
 * set up a Workshop, which holds the hidden stage and the packed bundles. The exit code is 0 if
 * all went well, 1 for complaints or an exception, and 2 for words that can't be read.
 */
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iterator>

#include "Places.h"
#include "TempFolder.h"
#include "base/Log.h"
#include "base/Text.h"
#include "check/LibraryCheck.h"
#include "check/Shelf.h"
#include "check/TutorialCheck.h"
#include "core/Juggler.h"
#include "devtools/hud/HUDWidget.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Template.h"
#include "game/host/GameHost.h"
#include "ui/framework/BasePanel.h"
#include "ui/framework/OrientableWindow.h"
#include "ui/framework/PanelTab.h"
#include "ui/framework/ScreenWatcher.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr std::string_view help = R"(Packs the content, if something has changed, and looks for mistakes in it.

check                             names each unknown component or field, what is missing, and what can't be read
check --tables                    looks at the tables alone, as they are packed
check --library                   says how many rows each table of the library has
check --show TEMPLATE PICTURE     paints a template as a phone shows it; --wide: a phone that lies
check --in CONTENT OUT ...        checks another content folder, packed into OUT
)";

// The packed bundles lie in the folder "content" below out, not in out itself.
struct Task {
    fs::path content = SourceDir() + "/content", out = BuildDir();
    std::string shown, picture;
    bool wide = false, sizes = false, tablesOnly = false;
};

// Gives false at the first word it doesn't know, and also for --show or --in with fewer than two
// words behind it. What was read before that stays in the task.
bool ReadTask(const std::vector<std::string>& words, Task& task) {
    for (size_t i = 0; i < words.size(); ++i) {
        // With three words in all, this holds only for the first: "--show A B" is just enough.
        const bool hasTwo = i + 2 < words.size();
        if (words[i] == "--wide") {
            task.wide = true;
        } else if (words[i] == "--tables") {
            task.tablesOnly = true;
        } else if (words[i] == "--library") {
            task.sizes = true;
        } else if (words[i] == "--show" && hasTwo) {
            task.shown = words[++i];
            task.picture = words[++i];
        } else if (words[i] == "--in" && hasTwo) {
            task.content = words[++i];
            task.out = words[++i];
        } else {
            return false;
        }
    }
    return true;
}

// By the program that stands beside this one.
void Pack(const Task& task) {
    // The link leads to the running program (on Linux), so the neighbour is found from whatever
    // folder this was started.
    const fs::path pack = fs::read_symlink("/proc/self/exe").parent_path() / "pack";
    std::string command;
    // Each word is put in single quotes for the shell. A quote within a word closes them, adds an
    // escaped one and opens them again: it's becomes 'it'\''s'.
    for (const fs::path& word : {pack, task.content, task.out / "content", task.out / "packing"})
        command += fmt::format("'{}' ", text::Replace(word, "'", R"('\'')"));
    if (std::system(command.c_str()) != 0) throw std::runtime_error("the content can't be packed");
}

// A part of the map is several screens high, and so is its picture.
void ShowAll(const Renderer& land, Camera& eye, Stage& stage) {
    // The window keeps its width and takes the shape of the land: 540 wide, with bounds of 10 by
    // 30, it becomes 1620 high. The camera's size is half the height that it sees. The width of
    // the bounds mustn't be 0, which the caller sees to.
    const Rect all = land.WorldBounds();
    stage.window.SetSize(stage.window.Size().x, stage.window.Size().x * all.height / all.width);
    eye.object.transform.SetPosition(all.Center());
    eye.SetSize(all.height / 2);
}

// Nobody opens windows, tabs and tools here: they would ask for what they are opened with. So they rest.
void LetRest(const Object& top) {
    // This has to happen while the top is still switched off; afterwards the parts would have
    // begun to live.
    for (Component* part : top.GetAllInChildren<Component>())
        if (dynamic_cast<ui::BaseWindow*>(part) || dynamic_cast<ui::PanelTab*>(part) ||
            dynamic_cast<devtools::HUDWidget*>(part))
            part->SetEnabled(false);
}

// Windows and panels wouldn't fade in, and both twins would be seen.
void Reveal(const Object& top) {
    // A ScreenWatcher has to exist by now, as it tells which twin goes.
    const bool isUpright = ui::ScreenWatcher::Instance()->IsVertical();
    for (const ui::OrientableWindow* twins : top.GetAllInChildren<ui::OrientableWindow>())
        (isUpright ? twins->HorizontalWindow() : twins->VerticalWindow()).object.SetActive(false);
    // Each window and panel is expected to have an OpacityGroup on the same object.
    for (const Component* part : top.GetAllInChildren<Component>())
        if (dynamic_cast<const ui::BaseWindow*>(part) || dynamic_cast<const ui::BasePanel*>(part))
            part->object.Get<OpacityGroup>()->SetOpacity(1);
}

// What templates are made with.
struct Workshop {
    explicit Workshop(const Task& task) : shelf(task.content, task.out / "content") {
        stage.window.SetSize(task.wide ? 960 : 540, task.wide ? 540 : 960);
        Font::main = shelf.Find<Font>("AvertaDemoPE-ExtraBold SDF");
    }

    Subscription console = logs::ToConsole();  // not before: boards tell much while the levels are checked
    // Declared before the shelf, so the stage is built before the bundles are opened, and the
    // shelf goes before it.
    Stage stage{{.hidden = true}};
    Shelf shelf;
};

// Makes the template in a running game, since its parts may ask for services, and takes a picture
// of the stage. What belongs on a canvas is put under one; anything else gets a camera of its own.
void Show(const Task& task) {
    Workshop workshop(task);
    const auto shown = workshop.shelf.Find<const Template>(task.shown);
    if (!shown) throw std::runtime_error("there is no template " + task.shown);
    // Its parts may ask for all that the game has: here it is, with a new player who has no network.
    workshop.console = {};  // it tells of each of its steps
    // Declared before the game, so the folder is still there while the game is being destroyed.
    const TempFolder user;
    const game::host::GameHost game({.content = task.out / "content", .user = user.path, .silent = true});
    // The limit is tested within the condition, because RunUntil would otherwise wait on for a
    // game that never gets ready.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    workshop.stage.RunUntil([&] {
        if (std::chrono::steady_clock::now() > latest)
            throw std::runtime_error("the game doesn't start with these tables; check without --show says why");
        return game.IsReady();
    });
    workshop.console = logs::ToConsole();
    Object& top = World::Root().AddChild("Top");
    if (shown->IsOnCanvas()) {
        top.Add<Canvas>();
        // The order matters: the parts are made while the top is off, LetRest disables the
        // windows, and only then does the top go on. Reveal comes last, to set what is seen once
        // the parts are awake.
        top.SetActive(false);
        shown->Instantiate(top);
        LetRest(top);
        top.SetActive(true);
        Reveal(top);
    } else {
        auto& eye = top.AddChild("Eye").Add<Camera>();
        eye.SetSize(9.35f);  // as boards are seen
        // Only a part of the map with a land of some width changes the view; for anything else the
        // size above stays.
        const Object* land = shown->Instantiate(top).Find("Decors/Bg/Land");
        if (land && land->Get<Renderer>()->WorldBounds().width > 0)
            ShowAll(*land->Get<Renderer>(), eye, workshop.stage);
    }
    Hand hand(workshop.stage);
    // Gives the stage time to run on before the picture is taken.
    hand.Wait(1);
    hand.Shoot(task.picture);
    core::AppQuitUtil::isAppQuitting = true;  // windows may stay open
}

// What is wrong with the bundles, also because the tables want something of them.
std::vector<std::string> CheckBundles(const Task& task, const LibraryCheck& library) {
    Workshop workshop(task);
    std::vector<std::string> complaints = workshop.shelf.Check();
    std::ranges::copy(CheckMap(library.Zones(), workshop.shelf), std::back_inserter(complaints));
    // The place says which row asked, so that a missing picture can be traced back to its table.
    for (auto& [place, picture] : library.Pictures())
        if (!workshop.shelf.Find<const Sprite>(picture))
            complaints.push_back(fmt::format("{}: no picture {}", place, picture));
    // No game runs here to provide one, and it has to stand before the bubble is made.
    World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>();
    // A template that can't be made ends only the check of the bubble; the complaints gathered so
    // far are still given back.
    try {
        if (const auto bubble = workshop.shelf.Find<const Template>("TutorialBubble"))
            std::ranges::copy(CheckBubbles(*bubble, library.TutorialSteps()), std::back_inserter(complaints));
    } catch (const TemplateError&) {  // the shelf's own check has named it
    }
    return complaints;
}

}  // namespace

int main(int count, char** arguments) try {
    Task task;
    if (!ReadTask({arguments + 1, arguments + count}, task)) return fmt::print("{}", help), 2;
    // With --tables nothing is packed, so the tables are read as the last packing left them.
    if (!task.tablesOnly) Pack(task);
    // Painting ends here, before any table is checked.
    if (!task.shown.empty()) return Show(task), 0;
    LibraryCheck library(task.content, task.out / "content");
    if (task.sizes) return fmt::print("{}", library.Sizes()), 0;
    // The levels, which take the longest, are left out with --tables, and so are the bundles
    // below.
    std::vector<std::string> complaints = library.Check(!task.tablesOnly);
    if (!task.tablesOnly) std::ranges::copy(CheckBundles(task, library), std::back_inserter(complaints));
    for (auto& complaint : complaints) fmt::print("{}\n", complaint);
    return complaints.empty() ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
