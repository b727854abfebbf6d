#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "online/OnlineGame.h"

// The panels around map and level in each of their states. Somebody plays the game, and brings one after the other
// about: to be looked at, and tried out on all screens.
namespace hud {

struct Screen {
    std::string name;
    int width, height;
    engine::Vec2 cutOut = {};  // how much of the screen it takes: of one that lies on the left, else on top
};
// From 5 to 4 up to 21 to 9, where a cut-out takes some room; held upright, and lying.
std::vector<Screen> Screens(int shortSide);

class Player : public OnlineGame {
public:
    Player(const std::filesystem::path& user, const Screen& screen, const char* language,
           const services::TestAnswers& answers = {.store = "pay", .adverts = "watch"});
    ~Player();

    void ReachMap();
    void PassTurnsUntil(int left);
};

std::string Fitting(const std::string& panel);  // the name of the panel's form for the screen as it is held now

// `reach` leads there from the state before it, however the screen is held by then.
struct State {
    const char* name;
    std::string panels;  // the panels that are there, without "Vertical" or "Horizontal" in their names
    void (*reach)(Player& player);
};
extern const std::vector<State> States;

}  // namespace hud
