/*
 * Sends a tap on a node either down into its group or to its tool's panel, with the reference to
 * that panel as the only record of whether it is open.
 */
#include "devtools/hud/HUDNode.h"

#include "devtools/hud/HUDDelegate.h"
#include "devtools/hud/HUDWidget.h"

namespace devtools {

bool HUDNode::IsVisible() const {
    // A group is visible while one tool below it is, at any depth.
    return tool ? tool->isVisible() : std::ranges::any_of(includeNodes, [](auto& node) { return node->IsVisible(); });
}

std::string HUDNode::GetTitle() const {
    if (!tool) return _title;
    return tool->panel.empty() && tool->text ? tool->text() : tool->title;
}

void HUDNode::Click() { tool ? OnToggle(!IsActive()) : OnClick(); }

void HUDNode::OnToggle(bool isOn) {
    // A tool without a panel ends here, so a tap on it changes nothing.
    if (!tool || tool->panel.empty() || isOn == IsActive()) return;
    if (!isOn) return DismissWidget();
    if (!IsVisible()) return;  // what it is for has gone since the last frame
    _widget = &HUDDelegate::Instance()->MakeWidget(*this);
    _widget->Initialize();
}

void HUDNode::OnClick() {
    if (!includeNodes.empty()) HUDDelegate::Instance()->Enter(*this);
    OnToggle(true);
}

void HUDNode::DismissWidget() {
    if (_widget) engine::Destroy(&_widget->object);
}

void HUDNode::DismissWidgetFromCode() {
    if (prefab) prefab->Click();
}

}  // namespace devtools
