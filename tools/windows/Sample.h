#pragma once
#include <string>
#include <vector>

#include "engine/Hand.h"
#include "engine/Stage.h"
#include "game/host/GameHost.h"
#include "server/Server.h"

// The game's windows as they are looked at and tried out, without a level. Each source here registers its samples;
// nothing else knows of them:
//
//     static const windows::Sample alert{"AlertWindow", [] { ui::OpenAlertWindow("Hello", "How are you?", "Fine"); }};
namespace windows {

struct Sample {
    // `closedBy` is the button with which the player leaves it; null if only code closes it.
    Sample(std::string name, void (*open)(), const char* closedBy = "Close");
    Sample(const Sample&) = delete;
    std::string name;  // the name of the window, and of its state if it has several samples
    void (*open)();    // opens the window by its own operation
    const char* closedBy;
};
const std::vector<const Sample*>& All();

void SetLives(int count, int endlessMinutes = 0);  // gives the player so many lives
void PromiseGiftsForRating();  // which the tables may do, but don't: the first question is for five stars and a gift

// What the game's windows stand on, in a language, with a server and the neighbours there; a player with 150 keys and a
// few boosters, and a hand to play with them.
class Ground {
public:
    Ground(const std::filesystem::path& user, const std::string& language);
    ~Ground();
    static Ground* Instance() { return InstanceOf<Ground>::Current(); }  // for samples that need a certain world

    void Hold(bool upright);  // holds the screen upright or not, and waits until all has turned

    engine::Stage stage{{.width = 540, .height = 960, .hidden = true}};
    engine::Hand hand{stage};
    devserver::Server server;

private:
    InstanceOf<Ground> _instance{this};
    game::host::GameHost _host;
};

}  // namespace windows
