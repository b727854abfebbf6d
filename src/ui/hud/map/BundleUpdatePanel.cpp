/*
 * Offers to resume unfinished downloads. The panel is wanted while fewer are downloaded than the
 * total, say 3 of 5, and two events of the dispatcher keep that up to date.
 */
#include "ui/hud/map/BundleUpdatePanel.h"

#include "engine/scene/Fields.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/library/texts/HudTexts.h"
#include "game/map/MapScene.h"
#include "ui/windows/alerts/BundlesDownloadWindow.h"

namespace ui {

using game::assets::AssetsDownloadDispatcher;

COMPONENT(BundleUpdatePanel, SidePanel, _button, _hint)

void BundleUpdatePanel::Load() {
    AssetsDownloadDispatcher& book = *AssetsDownloadDispatcher::Instance();
    _hint->SetText(game::library::Texts<game::library::HudTexts>()->bundleUpdate.hint);
    SetWanted(book.DownloadedCount() < book.TotalCount());
    // Without this a second Load would subscribe twice.
    _book.clear();
    _book += book.OnAdded.Add([this](auto&) { SetWanted(true); });
    _book += book.OnComplete.Add([this](bool hasErrors) {
        // After errors the panel stays, so that the player can try again.
        if (!hasErrors) SetWanted(false);
    });
}

void BundleUpdatePanel::AttachListeners() {
    listeners += _button->OnClick.Add([](auto&) {
        BundlesDownloadWindow::BundlesDownloadWindowArgs args;
        args.OnRepeat = [] {
            if (auto* map = game::map::MapScene::Instance()) map->RepeatDownloads();
        };
        // The click itself restarts the downloads, and the window gets the same action for later
        // tries.
        args.OnRepeat();
        OpenBundlesDownloadWindow(args);
    });
}

}  // namespace ui
