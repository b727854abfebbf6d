#pragma once

namespace game::shared {

// Where in the game an advert is shown.
enum class EAdsPlace {
    None = 0,
    LevelFailTurns = 1,
    Lives = 2,
    Level_Fail = 3,
    DailyAdsTV = 4,
    Lvl_Start = 5,
    DailyBonus = 6,
    MapFinished = 7,
    Main = 8,
    Bank = 9,
    Victory_curtains = 10,
    ChangeZone = 11,
    Daily = 12,
};

}  // namespace game::shared
