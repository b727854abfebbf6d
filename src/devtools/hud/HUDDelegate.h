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

    void Begin(std::shared_ptr<game::assets::IAssetFactory> assets);  // with the templates of all panels

    void ShowHUDRoot(const std::string& title, const HUDNode::Nodes& nodes);
    void CleanNodes();
    void Enter(const HUDNode& group);
    void CloseHUD();
    void ForceNodeClick(const std::string& nodeTitle);  // of all that are called so, wherever they stand

    HUDWidget& MakeWidget(HUDNode& node);

    void Fields(engine::FieldList& list) override;

private:
    static constexpr int NODES_LIMIT = 10;  // that are as large as they can be
    struct Preferences {
        float nodeRadius = 1;  // the middle's size by the distance of what stands around it
        engine::Ref<engine::Picture> openBtn;
        std::vector<engine::SpritePtr> openBtnImgs;  // closed, open
        engine::Vec2 placeUpright, placeLying;       // of that button, from the lower left corner
        RECORD_FIELDS(nodeRadius, openBtn, openBtnImgs, placeUpright, placeLying)
    };

    void Update() override;
    void OnOpenClick();
    void GoUp();
    void ShowLevel() { ShowHUDRoot(_path.back()->GetTitle(), _path.back()->includeNodes); }
    void ShowNodes() const;  // what changes of them
    bool IsOutdated() const;
    void FitToScreen();

    InstanceOf<HUDDelegate> _instance{this};
    engine::Ref<engine::Button> rootNode;  // the middle
    std::shared_ptr<const engine::Template> prefabNode;
    engine::Ref<engine::Rectangle> safeArea, widgetsRoot;
    Preferences preferences;
    int _openCondition = 1, _openCurrentClicks = 0;

    std::shared_ptr<game::assets::IAssetFactory> _assets;
    const HUDNode _root;
    std::vector<const HUDNode*> _path{&_root};  // down to what is shown
    std::vector<HUDNode*> _nodes;               // that are shown
    Subscriptions _clicks;
    bool _isPresented = false;
    engine::Rect _fittedTo;

public:
    HUDDelegate();
};

}  // namespace devtools
