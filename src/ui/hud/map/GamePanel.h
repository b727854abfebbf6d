#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/Panel.h"
#include "ui/hud/map/Navigator.h"
#include "ui/hud/map/TopPanel.h"

namespace ui {

// The bar below the map and below the place of the endless event: it leads to the level that is to be won next there,
// to the shop and to the teams. A compass opens the list of all places, a cup the rankings.
class GamePanel final : public Panel {
public:
    OnScreen<GamePanel> onScreen{this};

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

    ui::Navigator& Navigator() const { return *_navigator; }
    ui::TopPanel& TopPanel() const { return *_topPanel; }
    std::array<SubPanel*, 2> SubPanels() const { return {_navigator.Get(), _topPanel.Get()}; }

    IconButton& BankBtn() const { return *_bankBtn; }
    IconButton& ClansBtn() const { return *_clansBtn; }
    SimpleTextButton& PlayBtn() const { return *_playBtn; }
    engine::Object& ClansHighlightArea() const { return *_clansHighlightArea; }
    engine::Object& PlayHighlightArea() const { return *_playHighlightArea; }

private:
    void ClearOnDestroy() override;
    void UpdateAdsState();
    static void OnPlayClick();

    engine::Ref<IconButton> _bankBtn, _clansBtn;
    engine::Ref<SimpleTextButton> _playBtn;
    engine::Ref<IconToggleButton> _topBtn, _navigatorBtn;
    engine::Ref<HintOnPointer> _bankHint, _clansHint, _playHint, _topHint, _navigatorHint;
    engine::Ref<ui::Navigator> _navigator;
    engine::Ref<ui::TopPanel> _topPanel;
    engine::Ref<engine::Object> _clansHighlightArea, _playHighlightArea;  // the places that the tutorial lights up
    engine::Ref<engine::Object> _bankReminder;  // a mark on the shop: there are keys for an advert
};

}  // namespace ui
