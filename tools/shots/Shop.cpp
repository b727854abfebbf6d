// The shop and its neighbours, as whoever builds the game plays them: the test store asks what it shall answer, and
// test adverts count down.
#include <fmt/core.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "Shots.h"
#include "game/library/LocaleLibrary.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "hud/States.h"
#include "offers/Standing.h"

namespace {

using engine::Hand;
using game::shared::EAdsPlace;

// One run of the game with an album for it. `album` comes before `person`, so the game ends first
// and the album then writes its sheet. `hand` refers into `person` and has to be declared after
// it. The player's folder depends on the screen alone and not on `name`, so a later visit on the
// same screen goes on with what an earlier one left there.
struct Visit {
    Visit(const std::filesystem::path& folder, const shots::Screen& screen, const std::string& name)
        : album(folder, name + "-" + screen.name),
          person(folder / shots::User / screen.name, screen, shots::Language(), {.store = "ask", .adverts = "ask"}) {}

    void WaitFor(const std::string& name) {
        person.hand.WaitUntil([&] { return Hand::Find(name) != nullptr; }, 60);
    }
    void Shoot(const std::string& title, float after = 1.5f) {
        person.hand.Wait(after);
        album.Shoot(person.stage, title);
    }
    void OpenShop() {
        person.hand.Tap(hud::Fitting("GamePanel") + "/Shop");
        WaitFor("BankWindow");
        person.hand.Wait(1.5f);
    }

    shots::Album album;
    hud::Player person;
    Hand& hand = person.hand;
};

// ---- The store

// What a newcomer buys in a game that doesn't live to see it, in a process of its own.
void BuyAndDie(const std::filesystem::path& folder, const shots::Screen& screen) {
    // The store ends the process that asks it, so the game is played in a child while this process
    // stays to look at how it ended. No game has been made here yet when the child is split off.
    const pid_t game = fork();
    if (game == 0) {
        try {
            // The kill leaves no time for the album's destructor, so these pictures get no sheet.
            // The single files are there, as each is written at once.
            Visit visit(folder, screen, "newcomer");
            visit.person.ReachMap();
            visit.OpenShop();
            visit.Shoot("shop", 0);
            visit.hand.Tap("BankWindow/Newbie/Buy");
            visit.WaitFor("AskPanel");
            visit.Shoot("asked");
            visit.hand.Tap("AskPanel/Pay and kill the game");
        } catch (const std::exception& error) {
            fmt::print(stderr, "{}\n", error.what());
        }
        // Reached if the tap above came back or something threw. Leaving by `_exit` keeps the
        // child from going on with its parent's loop over the screens and from running the
        // parent's exit handlers a second time.
        _exit(1);
    }
    int end = 0;
    waitpid(game, &end, 0);
    // WTERMSIG means something only after a death by signal, so that is asked first. A child that
    // came to `_exit(1)` fails the first test and is reported, too.
    if (!WIFSIGNALED(end) || WTERMSIG(end) != SIGKILL) throw std::runtime_error("the store hasn't killed the game");
}

// The gifts of the second visit come first.
void ReachLatePurchase(Visit& visit) {
    // The late purchase comes in the same AdminDropWindow as other gifts, and only the title tells
    // them apart. It is compared with the text of the language played in, so this works in Russian
    // as well. The function returns with that window still open: the caller takes the picture and
    // the purchase.
    const auto texts = game::library::LocaleLibrary::Instance()->Locale();
    const auto isThere = [](const char* window) { return Hand::Find(window) != nullptr; };
    while (true) {
        visit.hand.WaitUntil([&] { return isThere("AdminDropWindow") || isThere("DailyWindow"); }, 60);
        visit.hand.Wait(1.5f);
        const bool isDaily = isThere("DailyWindow");
        if (!isDaily && visit.hand.Read("AdminDropWindow/Title") == texts->windows.pendingPurchases.title) return;
        visit.hand.Tap(isDaily ? "DailyWindow/Take" : "AdminDropWindow/Take");
        // Gives the window just taken time to go; otherwise the next round could find it again and
        // tap a button that is leaving.
        visit.hand.Wait(3);
    }
}

// Buys with the window that holds `button` already open, says yes to the store, takes what was
// bought and shoots what is there five seconds later. It returns only after the overlay has been
// tapped, so the caller can go on in the window beneath.
void Pay(Visit& visit, const std::string& button, const std::string& title) {
    visit.hand.Tap(button);
    visit.WaitFor("AskPanel");
    visit.hand.Tap("AskPanel/Pay");
    visit.WaitFor("AllGoalCompleteOverlay");
    visit.hand.Wait(2);
    visit.hand.Tap("AllGoalCompleteOverlay/Take");
    visit.Shoot(title, 5);
}

// Before a level, and out of turns there.
void BuyPacks(Visit& visit) {
    // Expects the bank to be open, as BuyOnAndOn leaves it, and ends inside a level.
    game::player::Player& player = *game::player::Player::Instance();
    visit.hand.Tap("BankWindow/Close");
    visit.hand.Wait(2);
    player.SetLevel(20, 3);
    visit.hand.Tap(hud::Fitting("GamePanel") + "/Play");
    visit.WaitFor("StartLevelWindow");
    visit.hand.Wait(1.5f);
    visit.hand.Tap("StartLevelWindow/3");
    visit.WaitFor("BoostBuyBankWindow");
    visit.Shoot("a pack of boosters");
    Pay(visit, "BoostBuyBankWindow/Buy", "three cat bombs");
    visit.hand.Tap(Hand::Find("StartLevelWindow/PlayToo") ? "StartLevelWindow/PlayToo" : "StartLevelWindow/Play");
    visit.WaitFor("LevelStartOverlay");
    visit.hand.Wait(5);
    offers::Stand({{game::shared::BankType::TurnsAction}});
    // Takes away exactly as much as there is, say 40 of 40, so that the turns can't be paid for
    // with it and Buy has to lead to the pack.
    player.Money()->ChangeMoneyDatas(1, -player.Money()->GetHardCount());
    visit.person.PassTurnsUntil(0);
    visit.WaitFor("OutOfTurnsWindow");
    visit.hand.Wait(1.5f);
    visit.hand.Tap("OutOfTurnsWindow/Buy");
    visit.WaitFor("TurnsBankActionWindow");
    visit.Shoot("a pack of turns");
    Pay(visit, "TurnsBankActionWindow/Buy", "ten turns");
}

void BuyOnAndOn(const std::filesystem::path& folder, const shots::Screen& screen) {
    Visit visit(folder, screen, "shop");
    // Works only after BuyAndDie on the same screen: the purchase that was paid for there and
    // never handed over is the one that turns up here.
    ReachLatePurchase(visit);
    visit.Shoot("paid for before", 0);
    visit.hand.Tap("AdminDropWindow/Take");
    visit.hand.WaitUntil([] { return !Hand::Find("AdminDropWindow"); });
    visit.Shoot("taken");
    visit.OpenShop();
    visit.Shoot("no newcomer", 0);
    // Paying comes last because it puts an overlay over the bank, while after the other two
    // answers the same Buy button is tapped again. The overlay tapped after the loop is the one
    // that this last answer brought.
    for (const char* answer : {"Cancel", "Decline", "Pay"}) {
        visit.hand.Tap("BankWindow/Sets/Buy");
        visit.WaitFor("AskPanel");
        visit.hand.Tap(std::string("AskPanel/") + answer);
        visit.Shoot(answer);
    }
    visit.hand.Tap("AllGoalCompleteOverlay/Take");
    // Two moments of the same flight, about 0.6 and 1.2 seconds after the tap; the picture of the
    // new count follows three seconds later.
    for (const char* moment : {"flies", "lands"}) visit.Shoot(moment, 0.6f);
    visit.Shoot("counted", 3);
    visit.hand.Tap("BankWindow/Singles/Buy");
    visit.WaitFor("AskPanel");
    visit.hand.Tap("AskPanel/No answer");
    visit.Shoot("No answer");
    visit.hand.Wait(60);  // then the game no longer waits for one
    BuyPacks(visit);
}

// All the killed games come before the first lasting one. That leaves each screen's folder with an
// unfinished purchase for BuyOnAndOn, and it lets BuyAndDie fork from a process in which no game
// has run.
const shots::Group shop{"shop", "", [](const auto& folder, const auto&) {
                            for (const auto& screen : shots::Screens) BuyAndDie(folder, screen);
                            for (const auto& screen : shots::Screens) BuyOnAndOn(folder, screen);
                        }};

// ---- Adverts

// In the shop, for lives, before a level and out of turns.
struct Adverts : Visit {
    Adverts(const std::filesystem::path& folder, const shots::Screen& screen) : Visit(folder, screen, "adverts") {
        person.ReachMap();
        game::player::Player::Instance()->SetLevel(20, 3);
    }

    // Shoots the advert while it counts down. With `leaveBy` it taps that button and returns at
    // once; without it, it returns when the panel has gone by itself.
    void Watch(const std::string& place, const char* leaveBy = nullptr) {
        WaitFor("AdvertPanel");
        Shoot(place, 2.5f);
        if (leaveBy) return hand.Tap(std::string("AdvertPanel/") + leaveBy);
        hand.WaitUntil([] { return !Hand::Find("AdvertPanel"); });
    }
    // Asks the controller and not the screen, so it can be called before the window with the offer
    // is open.
    void WaitForOffer(EAdsPlace place) {
        hand.WaitUntil([place] { return game::meta::GameAdsController::Instance()->CanShowAds(place); }, 90);
        hand.Wait(1);
    }
    void Take(const std::string& title) {
        WaitFor("AllGoalCompleteOverlay");
        Shoot(title, 2);
        hand.Tap("AllGoalCompleteOverlay/Take");
    }

    void GetKeys() {
        WaitForOffer(EAdsPlace::Bank);
        OpenShop();
        for (const char* leaveBy : {"Close", ""}) {
            WaitForOffer(EAdsPlace::Bank);
            hand.Tap("BankWindow/Watch");
            // A name without letters becomes nullptr, for which Watch waits for the advert to end;
            // passed on as it is, it would make Watch look for a button without a name.
            Watch("keys", *leaveBy ? leaveBy : nullptr);
            if (*leaveBy) Shoot("skipped");
        }
        Take("keys got");
        hand.Wait(4);
        hand.Tap("BankWindow/Close");
        hand.Wait(2);
    }
    void GetLives() {
        // The lives are taken before the wait, since the offer is for somebody who lacks them.
        game::player::Player::Instance()->Lives()->ChangeLiveDatas(-5);
        WaitForOffer(EAdsPlace::Lives);
        hand.Tap(hud::Fitting("LivesPanel") + "/Counter");
        WaitFor("LivesBuyWindow");
        Shoot("no lives");
        hand.Tap("LivesBuyWindow/Watch");
        Watch("lives");
        Shoot("a life got");
    }
    void GetBooster() {
        WaitForOffer(EAdsPlace::Lvl_Start);
        hand.Tap(hud::Fitting("GamePanel") + "/Play");
        WaitFor("StartLevelWindow/Advert");
        Shoot("before a level");
        hand.Tap("StartLevelWindow/Advert");
        Watch("booster");
        Take("booster got");
    }
    void GetTurns() {
        // Nothing is tapped here to begin the level: it follows from the booster taken at the end
        // of GetBooster, so this has to come right after it.
        person.stage.RunUntil([] { return Hand::Find("Match3Scene") || Hand::Find("LevelStartOverlay"); });
        hand.Wait(5);
        // The offer has to be ready before the turns run out, so that OutOfTurnsWindow already has
        // its Watch button when it opens.
        WaitForOffer(EAdsPlace::LevelFailTurns);
        person.PassTurnsUntil(0);
        WaitFor("OutOfTurnsWindow");
        Shoot("out of turns");
        hand.Tap("OutOfTurnsWindow/Watch");
        Watch("turns");
        Shoot("turns got", 2);
    }
};

// The order matters: keys and lives are got on the map, the booster in the window before the
// level, and the turns in the level which that window begins.
const shots::Group adverts{"adverts", "", [](const auto& folder, const auto&) {
                               for (const auto& screen : shots::Screens) {
                                   Adverts visit(folder, screen);
                                   visit.GetKeys();
                                   visit.GetLives();
                                   visit.GetBooster();
                                   visit.GetTurns();
                               }
                           }};

}  // namespace
