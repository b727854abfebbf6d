#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "hud/States.h"

// Pictures of anything in the game. A source registers each of its groups; nothing else knows of them:
//
//     static const shots::Group windows{"windows", "[NAME]", [](const auto& folder, const auto& arguments) { ... }};
namespace shots {

struct Group {
    using Arguments = std::vector<std::string>;
    Group(const char* name, const char* arguments,
          void (*run)(const std::filesystem::path& folder, const Arguments& arguments));
    const char *name, *arguments;
    void (*run)(const std::filesystem::path& folder, const Arguments& arguments);
};

// The folder of whoever plays for the pictures, among them. Each run begins with a new one: the last may have no lives
// left.
inline constexpr const char* User = "zembrel-shots-user";

// The language in which the game is shown: Russian if "ru" is the last word of the command, else English.
const char* Language();

// Throws if `names` has one that isn't known.
void CheckNames(const Group::Arguments& names, const std::vector<std::string>& known);

// The screens to look at everything on, the way a phone is held and the way it lies.
using hud::Screen;
inline const Screen Screens[] = {{"portrait", 540, 960}, {"landscape", 960, 540}};

// Takes pictures of one run of the game, numbered in their order, and puts all of them on one sheet at its end.
class Album {
public:
    Album(std::filesystem::path folder, std::string name) : _folder(std::move(folder)), _name(std::move(name)) {}
    ~Album();  // writes all pictures on one sheet
    void Shoot(const engine::Stage& stage, const std::string& title);

private:
    std::filesystem::path _folder;
    std::string _name;
    std::vector<engine::Image> _pictures;  // the pictures, half as large, for the sheet
};

}  // namespace shots
