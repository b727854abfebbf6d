#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "game/player/Player.h"

namespace devtools {

// A step that can't be taken as it was written.
struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The numbers behind a step's name: "win:3:12".
struct Numbers : std::vector<int> {
    int AtOr(size_t place, int otherwise) const { return place < size() ? (*this)[place] : otherwise; }
};

// What the game would refuse is said in one line, and changes nothing. Empty: it's done.
using Refusal = std::string;

// What developers do to a player, by the tool `player` or by the game's developer panels. One enters itself:
//
//     static const Step keys{"keys", ":COUNT", "has so many more keys",
//                            [](Player& player, const Numbers& numbers) { ... }};
//
// Without numbers the action may leave them out; one that returns nothing is never refused.
class Step {
public:
    template <class F>
    Step(const char* name, const char* numbers, const char* help, F action)
        : name(name), numbers(numbers), help(help), _take(Complete(std::move(action))) {
        All().push_back(this);
    }
    Step(const Step&) = delete;

    // The step's name, its numbers and its help; needed numbers begin with ':', others with '['.
    const char *name, *numbers, *help;

    // Takes a step such as "win:2".
    static Refusal Take(game::player::Player& player, std::string_view text);
    static std::string Help();

private:
    using Action = std::function<Refusal(game::player::Player&, const Numbers&)>;
    static std::vector<const Step*>& All();

    template <class F>
    static Action Complete(F action) {
        return [action](game::player::Player& player, const Numbers& numbers) -> Refusal {
            auto act = [&] {
                if constexpr (std::is_invocable_v<F, game::player::Player&>)
                    return action(player);
                else
                    return action(player, numbers);
            };
            if constexpr (std::is_void_v<decltype(act())>)
                return act(), "";
            else
                return act();
        };
    }

    Action _take;
};

}  // namespace devtools
