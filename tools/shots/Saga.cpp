// The first board of each level of the map, on one sheet: do neighbours differ, does the saga go on?
#include "Places.h"
#include "Shots.h"
#include "base/Text.h"
#include "engine/Random.h"

namespace {

void ShootFirstBoard(shots::Album& album, const std::filesystem::path& folder, int level) {
    const shots::Screen& screen = shots::Screens[0];
    engine::random::Seed(7);
    HiddenGame played(
        folder / shots::User, {},
        {.width = screen.width, .height = screen.height, .language = shots::Language(), .first = {.number = level}});
    played.stage.RunUntil([&] { return played.game.IsPlaying(); });
    played.hand.Wait(2.2f);  // the board has come in
    album.Shoot(played.stage, std::to_string(level));
}

void ShootSaga(const std::filesystem::path& folder, const shots::Group::Arguments& range) {
    const int first = range.empty() ? 1 : text::ToNumber<int>(range[0]).value();
    const int last = range.size() < 2 ? 1000 : text::ToNumber<int>(range[1]).value();
    shots::Album album(folder, "saga");
    for (int level = first; level <= last; ++level) {
        if (!std::filesystem::exists(SourceDir() + "/content/levels/" + std::to_string(level) + ".level")) break;
        ShootFirstBoard(album, folder, level);
    }
}

const shots::Group saga{"saga", "[FIRST LAST]", ShootSaga};

}  // namespace
