#pragma once
#include <functional>
#include <string>

#include "hud/States.h"

// Opens the developers' tools by touch, as somebody does whom the server calls an admin.
namespace devwalk {

class Walker {
public:
    Walker(const std::filesystem::path& user, const hud::Screen& screen);

    // Each tool once: on the map, or else in a level. `look` is called while its panel is open; without a panel there
    // is only the tree.
    using Look = std::function<void(const std::string& tool)>;
    void Walk(const Look& look);

    void OpenTool(const std::string& group, const std::string& tool);
    void CloseTool(const std::string& tool);
    static engine::Object* PanelOf(const std::string& tool) { return engine::Hand::Find(tool + "_hud"); }

    void StartLevel(int number = 1);  // starts a level; others than the first one as a developer does

    hud::Player player;

private:
    void WalkHere(const Look& look);
    std::vector<std::string> _seen;
};

}  // namespace devwalk
