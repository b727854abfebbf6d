#pragma once
#include <memory>

#include "devtools/hud/Tool.h"
#include "engine/canvas/Button.h"
#include "engine/scene/Ref.h"

namespace devtools {

class HUDWidget;

// A place in the developers' tree: a tool, or several below one title.
class HUDNode {
public:
    using Nodes = std::vector<std::unique_ptr<HUDNode>>;
    explicit HUDNode(const Tool& tool) : tool(&tool) {}
    HUDNode(std::string title, Nodes nodes) : includeNodes(std::move(nodes)), _title(std::move(title)) {}

    const Tool* const tool = nullptr;
    const Nodes includeNodes;
    engine::Ref<engine::Button> prefab;  // the node's button, while it has one

    bool IsVisible() const;
    std::string GetTitle() const;
    bool IsActive() const { return static_cast<bool>(_widget); }  // whether the tool's panel is open

    void Click();  // does what a tap on the node's button does
    void OnToggle(bool isOn);
    void OnClick();
    void DismissWidget();
    // As if the player switched it off in the tree, so only while it has a button there.
    void DismissWidgetFromCode();

private:
    const std::string _title;
    engine::Ref<HUDWidget> _widget;
};

}  // namespace devtools
