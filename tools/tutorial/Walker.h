#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "game/tutorial/TutorialController.h"
#include "online/OnlineGame.h"

// Goes through the tutorial as a new player would: it comes to where each chain of steps begins, and then does what the
// hand shows.
namespace tutorial {

struct Visit {  // a step, and how it went
    int id = 0;
    std::string target;
    bool isReached = false;  // whether the step was shown
    bool isDone = false;     // whether it ended by what the player did
};

class Walker : public OnlineGame {
public:
    using StepRow = game::tutorial::StepRow;

    Walker(const std::filesystem::path& user, int width, int height, const char* language = "en");

    static std::vector<StepRow> Heads();             // the steps that begin a chain
    game::library::BoostLibrary::Items startBoosts;  // what it takes along into levels
    // `look` is called while a step is on the screen, and may turn that.
    std::vector<Visit> Walk(const StepRow& head, const std::function<void(int stepId)>& look);
    static bool IsClosed(const StepRow& head);  // whether the game remembers that the chain was done

    void Turn();     // turns the screen
    void GoToMap();  // goes to the map, from anywhere
    void Answer();   // does what the shown step wants

private:
    void GoToStartOf(const StepRow& head);
    void GoToEvent();
    void Await(const std::function<bool()>& isStepShown);
    void TapAt(engine::Vec2 point);
    Visit Do(const std::function<void(int stepId)>& look);
};

}  // namespace tutorial
