#pragma once
#include "base/Event.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"

namespace game::map {

// Opens the next zone with its comic once the last level of one is won. The comic waits while a window is open, and for
// the player's return if another level begins before it has come.
class ComicsController {
public:
    void Expect(const library::LevelLibItem& level);  // called when the stars of a won level begin to land
    void TryShowComics();                             // called when the stars have landed
    bool IsExpected() const { return _finished != nullptr; }

private:
    static bool FinishesZone(const library::LevelLibItem& level, const library::ZoneLibItem& zone);
    static void ShowComics(const library::ZoneLibItem& finished);

    library::Row<library::ZoneLibItem> _finished;
    Subscription _windows;
};

}  // namespace game::map
