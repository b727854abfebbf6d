#pragma once
#include "base/InstanceOf.h"
#include "devtools/hud/HUDNode.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"

namespace game::assets {
class IAssetFactory;
}

namespace devtools {

// The developers' tree: a small button on the screen opens it. Around its middle stand the tools, or groups of them; a
// tap on the middle leads back up. The panels that it has opened stay when it is closed.
class HUDDelegate final : public engine::Component {
public:
    static HUDDelegate* Instance() { return InstanceOf<HUDDelegate>::Current(); }

    // Begins, with the bundle that has the templates of all panels.
    void Begin(std::shared_ptr<game::assets::IAssetFactory> assets);

    void ShowHUDRoot(const std::string& title, const HUDNode::Nodes& nodes);
    void CleanNodes();
    void Enter(const HUDNode& group);
    void CloseHUD();
    // Does what a tap on all nodes of that title would do, wherever they stand.
    void ForceNodeClick(const std::string& nodeTitle);

    HUDWidget& MakeWidget(HUDNode& node);

    void Fields(engine::FieldList& list) override;

private:
    static constexpr int NODES_LIMIT = 10;  // so many nodes have their full size; more are smaller
    struct Preferences {
        float nodeRadius = 1;  // the size of the middle, as a part of its distance to the nodes around it
        engine::Ref<engine::Picture> openBtn;
        // Pictures of the button while the tree is closed, and while it is open.
        std::vector<engine::SpritePtr> openBtnImgs;
        // Where the button stands on a screen that stands or lies, from the lower left corner.
        engine::Vec2 placeUpright, placeLying;
        RECORD_FIELDS(nodeRadius, openBtn, openBtnImgs, placeUpright, placeLying)
    };

    void Update() override;
    void OnOpenClick();
    void GoUp();
    void ShowLevel() { ShowHUDRoot(_path.back()->GetTitle(), _path.back()->includeNodes); }
    void ShowNodes() const;  // brings the nodes' texts and looks up to date
    bool IsOutdated() const;
    void FitToScreen();

    InstanceOf<HUDDelegate> _instance{this};
    engine::Ref<engine::Button> rootNode;  // the button in the middle
    std::shared_ptr<const engine::Template> prefabNode;
    engine::Ref<engine::Rectangle> safeArea, widgetsRoot;
    Preferences preferences;
    int _openCondition = 1, _openCurrentClicks = 0;

    std::shared_ptr<game::assets::IAssetFactory> _assets;
    const HUDNode _root;
    std::vector<const HUDNode*> _path{&_root};  // the nodes from the root down to the one whose tools are shown
    std::vector<HUDNode*> _nodes;               // the nodes that are shown
    Subscriptions _clicks;
    bool _isPresented = false;
    engine::Rect _fittedTo;

public:
    HUDDelegate();
};

}  // namespace devtools
