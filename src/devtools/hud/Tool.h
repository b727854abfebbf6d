#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "devtools/steps/Step.h"

namespace devtools {

class FormWidget;

// Where in the tree a tool is found.
enum class Group : uint8_t { Facts, Log, Cheats, Levels, Requests };
const char* TitleOf(Group group);

// When a tool can be used. Until then it has no button; its panel goes as soon as this no longer holds.
bool Anytime();
bool InGame();  // the player, the tables and the windows are there; not while the game starts, or is made anew
bool OnMap();
bool InLevel();

// A text that is typed into a panel.
struct Field {
    std::string title, text = {};  // the field's title, and the text that is there at first
};

// What becomes of the panel once a button has done its work; with a refusal it stays.
enum class Then : uint8_t { Stay, ClosePanel, CloseAll };

// A button of a panel. Its functions may take the panel, or nothing; the action may return a Refusal.
class Press {
public:
    using Condition = std::function<bool(FormWidget&)>;

    template <class F>
    Press(std::string title, Then then, F act) : title(std::move(title)), then(then), act(Complete<Refusal>(act)) {}
    template <class F>
    Press&& If(F condition) && {  // the button can be pressed only while this holds
        isOffered = Complete<bool>(condition);
        return std::move(*this);
    }
    template <class F>
    Press&& ChosenIf(F condition) && {  // the button is lit while this holds
        isChosen = Complete<bool>(condition);
        return std::move(*this);
    }

    std::string title;
    Then then;
    std::function<Refusal(FormWidget&)> act;
    Condition isOffered, isChosen;

private:
    template <class Result, class F>
    static std::function<Result(FormWidget&)> Complete(F function) {
        return [function](FormWidget& panel) -> Result {
            auto call = [&] {
                if constexpr (std::is_invocable_v<const F&, FormWidget&>)
                    return function(panel);
                else
                    return function();
            };
            if constexpr (std::is_void_v<decltype(call())>)
                return call(), Result();
            else
                return call();
        };
    }
};
Press Cancel(Then then = Then::ClosePanel);

// One tool of the developers' tree. Most have a panel of nothing but text, fields and buttons, which stand here:
//
//     const NewTool keys{{.name = "Currency", .title = "Keys", .group = Group::Cheats, .isVisible = InGame,
//                         .fields = {{"How many", "100"}},
//                         .buttons = {{"Add", Then::CloseAll, [](FormWidget& panel) { ... }}, Cancel()}}};
struct Tool {
    std::string name;   // the name of the tool's panel
    std::string title;  // the text on the tool's button
    Group group = Group::Facts;
    bool (*isVisible)() = Anytime;
    std::string panel = "ToolPanel";  // the panel's template; "FactPanel" is a line of text, "" no panel at all
    bool isActiveOnStart = false;     // whether the panel is there from the first picture on

    std::function<std::string()> text = {};  // the text of the panel, or of the button if there is no panel
    float period = 0;                        // seconds of game time until the text is asked for again; 0: in each frame
    std::vector<Field> fields = {};
    std::vector<Press> buttons = {};
    std::function<void(FormWidget& panel)> onOpen = {};
};

// Enters it; nothing else has to know of it.
struct NewTool {
    explicit NewTool(Tool tool);
    NewTool(const NewTool&) = delete;
};

const std::vector<Tool>& AllTools();  // all tools, in the order of their names

}  // namespace devtools
