/*
 * Shows the tools as a tree of round menus and makes their panels. The constructor builds the tree
 * from the list of tools, and Begin, which must come first since it brings the assets for the
 * panels, hooks up the buttons and switches the tools to their starting state. Enter and GoUp
 * lengthen and shorten the path through the tree, whose last node is the level on show. Update
 * compares that level with what is visible now and rebuilds it only if the set of nodes has
 * changed.
 */
#include "devtools/hud/HUDDelegate.h"

#include <cmath>
#include <numbers>

#include "devtools/hud/HUDWidget.h"
#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Settings.h"
#include "engine/scene/Fields.h"
#include "game/assets/IAssetFactory.h"

namespace devtools {

COMPONENT(HUDDelegate, Component, rootNode, prefabNode, safeArea, widgetsRoot, preferences, _openCondition)

static HUDNode::Nodes MakeGroups() {
    HUDNode::Nodes groups;
    // This order is the order of the groups in the menu; tools of a group that isn't listed here
    // would not appear. Within a group the tools keep the order of AllTools.
    for (const Group group : {Group::Facts, Group::Log, Group::Cheats, Group::Levels, Group::Requests}) {
        HUDNode::Nodes tools;
        for (const Tool& tool : AllTools())
            if (tool.group == group) tools.push_back(std::make_unique<HUDNode>(tool));
        groups.push_back(std::make_unique<HUDNode>(TitleOf(group), std::move(tools)));
    }
    return groups;
}

template <class F>
static void ForEachNode(const HUDNode::Nodes& nodes, const F& visit) {
    for (const auto& node : nodes) {
        // A node comes before those inside it. The visitor must not add or remove nodes, as the
        // loops are still running over the lists.
        visit(*node);
        ForEachNode(node->includeNodes, visit);
    }
}

HUDDelegate::HUDDelegate() : _root("Root", MakeGroups()) {}

void HUDDelegate::Begin(std::shared_ptr<game::assets::IAssetFactory> assets) {
    _assets = std::move(assets);
    listening += preferences.openBtn->object.Get<engine::Button>()->OnClick.Add([this] { OnOpenClick(); });
    listening += rootNode->OnClick.Add([this] { GoUp(); });
    CloseHUD();
    FitToScreen();
    if (auto* settings = engine::Settings::Instance()) settings->Set("RemoteDebugSession", "0");  // it counts from here
    // Comes last, because a tool that starts active may need the assets for its panel. Tools that
    // start inactive are told so as well.
    ForEachNode(_root.includeNodes, [](HUDNode& node) {
        if (node.tool) node.OnToggle(node.tool->isActiveOnStart);
    });
}

// ---- The tree

void HUDDelegate::OnOpenClick() {
    // With a condition of 3, two taps do nothing and the third opens the menu. The count isn't
    // reset by opening, so the fourth tap passes too and closes it; CloseHUD then sets the count
    // back to zero.
    if (++_openCurrentClicks < _openCondition) return;
    if (_isPresented) return CloseHUD();
    _isPresented = true;
    preferences.openBtn->SetColor({});
    preferences.openBtn->SetSprite(preferences.openBtnImgs.at(1));
    rootNode->object.SetActive(true);
    ShowLevel();
}

void HUDDelegate::CloseHUD() {
    _openCurrentClicks = 0;
    _isPresented = false;
    preferences.openBtn->SetColor({1, 1, 1, 0.5f});
    preferences.openBtn->SetSprite(preferences.openBtnImgs.at(0));
    rootNode->object.SetActive(false);
}

void HUDDelegate::Enter(const HUDNode& group) {
    _path.push_back(&group);
    ShowLevel();
}

void HUDDelegate::GoUp() {
    // The first entry always stays, because Update reads the last one without checking for an
    // empty path.
    if (_path.size() == 1) return;
    _path.pop_back();
    ShowLevel();
}

void HUDDelegate::CleanNodes() {
    // The subscriptions belong to the buttons that are destroyed next; without this they would
    // pile up with each level.
    _clicks.clear();
    for (HUDNode* node : std::exchange(_nodes, {}))
        if (node->prefab) engine::Destroy(&node->prefab->object);
}

void HUDDelegate::ShowHUDRoot(const std::string& title, const HUDNode::Nodes& nodes) {
    CleanNodes();
    rootNode->object.GetInChildren<engine::Label>()->SetText(title);
    for (const auto& node : nodes)
        if (node->IsVisible()) _nodes.push_back(node.get());
    // The setting divides the size, so a larger number makes a smaller circle: a width of 600 and
    // a setting of 3 give 200.
    const engine::Vec2 radius = rootNode->rectangle.Size() * (1 / preferences.nodeRadius);
    const auto count = static_cast<float>(_nodes.size());
    for (size_t i = 0; i < _nodes.size(); ++i) {
        HUDNode& node = *_nodes[i];
        engine::Object& made = prefabNode->Instantiate(rootNode->object);
        made.name = node.tool ? node.tool->name : node.GetTitle();
        node.prefab = made.Get<engine::Button>();
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / count;  // clockwise from the top
        // Sine for x and cosine for y put the first node at the top; four nodes stand at the top,
        // right, bottom and left.
        node.prefab->rectangle.SetAnchoredPosition(engine::Vec2{std::sin(angle), std::cos(angle)} * radius);
        // Full size up to NODES_LIMIT nodes, then smaller in proportion: twice as many get half
        // the scale.
        const float scale = std::min(1.f, NODES_LIMIT / count);
        made.transform.SetScale({scale, scale, scale});
        _clicks += node.prefab->OnClick.Add([&node] { node.Click(); });
    }
    ShowNodes();
}

void HUDDelegate::ShowNodes() const {
    constexpr engine::Color Active{0.5f, 0.5f, 0.5f, 1};
    for (const HUDNode* node : _nodes) {
        node->prefab->object.GetInChildren<engine::Label>()->SetText(node->GetTitle());
        node->prefab->object.Get<engine::Picture>()->SetColor(node->IsActive() ? Active : engine::Color());
    }
}

bool HUDDelegate::IsOutdated() const {
    // The nodes on show are a part of the level's list in the same order, so one pass compares
    // both. With A, B and C in the level and A and C on show, B meets C here and counts as not
    // shown; if B is visible by now, the level is outdated.
    auto shown = _nodes.begin();
    for (const auto& node : _path.back()->includeNodes) {
        const bool isShown = shown != _nodes.end() && *shown == node.get();
        if (isShown != node->IsVisible()) return true;
        // Moves on by one only if this node was the one on show.
        shown += isShown;
    }
    return false;
}

void HUDDelegate::Update() {
    // Checked even while the menu is closed, since the open button and the panels depend on the
    // screen too.
    if (engine::Screen::Instance().SafeArea() != _fittedTo) FitToScreen();
    if (!_isPresented) return;
    // Falls back to the first entry of the path, so the menu doesn't stay in a group that is no
    // longer visible.
    if (!_path.back()->IsVisible()) _path.resize(1);  // all of a group may go with the level
    IsOutdated() ? ShowLevel() : ShowNodes();
}

void HUDDelegate::ForceNodeClick(const std::string& nodeTitle) {
    // Searches the whole tree, not just the level on show, and clicks each node with that title.
    ForEachNode(_root.includeNodes, [&](HUDNode& node) {
        if (node.GetTitle() == nodeTitle) node.OnClick();
    });
}

// ---- The screen

HUDWidget& HUDDelegate::MakeWidget(HUDNode& node) {
    auto& widget = *_assets->InstantiateObject<HUDWidget>(node.tool->panel, &widgetsRoot->object);
    widget.object.name = node.tool->name + "_hud";
    // Must be set before the widget's Initialize runs, which reads the tool through it.
    widget.ParentNode = &node;
    return widget;
}

void HUDDelegate::FitToScreen() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    _fittedTo = engine::Screen::Instance().SafeArea();
    const float unit = 1 / object.Get<engine::Canvas>()->ScaleFactor();
    // Offsets are in canvas units, the upper one measured back from the far corner. With a height
    // of 2400, a safe area from 60 to 2300 and a scale of 2, they are 30 and (2300 - 2400) / 2 =
    // -50.
    safeArea->SetOffsets(_fittedTo.Min() * unit, (_fittedTo.Max() - screen) * unit);
    preferences.openBtn->rectangle.SetAnchoredPosition(screen.x < screen.y ? preferences.placeUpright
                                                                           : preferences.placeLying);
    // Panels that are already open may lie outside the new area, so they are moved back in.
    for (engine::Object* widget : widgetsRoot->object.Children()) KeepInside(*engine::Rectangle::Of(*widget));
}

}  // namespace devtools
