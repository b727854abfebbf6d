// How things come and go, frame by frame: a window that opens and closes, the way to a state of the panels, or what
// follows the first step of a chain of the tutorial.
#include <fmt/core.h>

#include <algorithm>

#include "Shots.h"
#include "base/Text.h"
#include "hud/States.h"
#include "tutorial/Walker.h"
#include "ui/framework/WindowManager.h"
#include "windows/Sample.h"

namespace {

using engine::Stage;

// Takes a picture of each second frame for as long as it exists.
class Film {
public:
    // The handler keeps this, so a film has to stay where it was made. That is why the others
    // below are built in place by emplace and never moved.
    Film(const std::filesystem::path& folder, const std::string& name, Stage& stage)
        : _album(folder, name), _frames(stage.frame.onDraw.Add([this, &stage] {
              // The count has already gone up when the name is made, so the first, third and fifth
              // draw give frame1, frame3 and frame5.
              if (_count++ % 2 == 0) _album.Shoot(stage, fmt::format("frame{}", _count));
          })) {}

private:
    shots::Album _album;
    int _count = 0;
    // Stands last so that drawing can call the handler only once the album and the count are
    // ready, and so that it goes first, before the album it shoots into.
    Subscription _frames;
};

void FilmWindow(const std::filesystem::path& folder, const windows::Sample& window) {
    windows::Ground ground(folder / shots::User, shots::Language());
    for (const bool isUpright : {true, false}) {
        ground.Hold(isUpright);
        // Made before the window opens, so the first frame of the opening is in it. It ends with
        // this pass, and each way of holding the screen gets its own album.
        const Film film(folder, window.name + (isUpright ? "-upright" : "-lying"), ground.stage);
        window.open();
        ground.hand.Wait(1.2f);
        ui::WindowManager::Instance()->CloseAllWindows(false);
        // The film still runs here: this wait is what records the closing.
        ground.hand.Wait(0.4f);
    }
}

void FilmState(const std::filesystem::path& folder, const std::string& name) {
    for (const shots::Screen& screen : shots::Screens) {
        // Wiped for each screen, or the second player would go on from where the first one
        // stopped.
        std::filesystem::remove_all(folder / shots::User);
        hud::Player player(folder / shots::User, screen, shots::Language());
        // A state is reached from the one before it, so all the earlier ones are passed through
        // unfilmed, and the loop ends with the one that was asked for.
        for (const hud::State& state : hud::States) {
            std::optional<Film> film;
            if (state.name == name) film.emplace(folder, name + "-" + screen.name, player.stage);
            state.reach(player);
            if (film) break;
        }
    }
}

void FilmChain(const std::filesystem::path& folder, int firstStep) {
    for (const shots::Screen& screen : shots::Screens) {
        std::filesystem::remove_all(folder / shots::User);
        tutorial::Walker walker(folder / shots::User, screen.width, screen.height, shots::Language());
        for (const auto& head : tutorial::Walker::Heads()) {
            if (head->id != firstStep) continue;
            std::optional<Film> film;
            // The film starts at the first call from the walk, so the way to the chain isn't in
            // it. Later calls find it running and leave it alone.
            walker.Walk(head, [&](int) {
                if (!film) film.emplace(folder, fmt::format("step{}-{}", firstStep, screen.name), walker.stage);
            });
            walker.hand.Wait(0.5f);
        }
    }
}

void FilmMotion(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    std::vector<std::string> known;
    for (const windows::Sample* window : windows::All()) known.push_back(window->name);
    for (const hud::State& state : hud::States) known.emplace_back(state.name);
    for (const std::string& name : names) {
        // A number is taken for the first step of a chain and is not looked up among the known
        // names.
        if (const auto step = text::ToNumber<int>(name)) {
            FilmChain(folder, *step);
            continue;
        }
        shots::CheckNames({name}, known);
        const auto window = std::ranges::find(windows::All(), name, &windows::Sample::name);
        // Windows are searched first, so a name that a window and a state share films the window.
        window != windows::All().end() ? FilmWindow(folder, **window) : FilmState(folder, name);
    }
}

const shots::Group motion{"motion", "WINDOW | STATE | STEP...", FilmMotion};

}  // namespace
