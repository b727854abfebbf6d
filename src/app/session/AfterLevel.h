#pragma once
#include "base/Event.h"
#include "base/Life.h"
#include "core/Action.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/match3scene/ILevelGame.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/IApp.h"

namespace app {

// What follows the end of a level: its window, what it has brought, and the next one. Rewards are the player's from the
// moment of the win on; the overlays only show them.
class AfterLevel {
public:
    using Next = game::match3scene::ILevelGame::Next;
    using OnDone = std::function<void(Next)>;

    AfterLevel();
    void KeepWin();  // as a celebration begins: the next start counts the win if the game ends in it
    void Record(const game::match3scene::LevelResult& result);  // notes what a round has brought, when it has ended
    void Show(const game::match3scene::LevelResult& result, OnDone onDone);

    static void OfferLevel(const game::shared::LevelWish& wish, OnDone onDone);
    static void TurnMapTo(int levelId);  // has the map come back at the place of that level

    Life life;

private:
    struct Reward {
        game::player::Drops drops;
        int transaction = 0;  // the transaction of a reward that hasn't been seen yet
    };
    static std::unique_ptr<Reward> Grant(const std::vector<game::shared::DropData>& drop);
    void Count(const game::library::LevelLibItem& level, const game::match3scene::LevelResult& result, int turnsLeft);

    void ShowWin(int stars, const OnDone& onDone);
    static void ShowReward(const Reward& reward, const core::Action& show, const core::Action& onNotShown);
    void ShowRewards(core::Action onDone);
    void ShowZoneReward(core::Action onDone);
    void ShowNextLevel(const OnDone& onDone);
    void GoToStatueOf(const game::library::LevelLibItem& level);
    void OfferReward(int statueId);
    static void ShowLoss(const OnDone& onDone);

    std::unique_ptr<Reward> _levelReward, _zoneReward;
    bool _piggyHasGrown = false;       // whether the level that has just been won has put keys into the piggy bank
    bool _hasBroughtQuestion = false;  // whether that win is one after which the map asks for a rating
    game::library::Row<game::library::ZoneLibItem> _zone;  // the zone that the level has completed; null: none
    Subscription _zones, _map;
};

}  // namespace app
