#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Shows how the content comes that the player waits for, as far as the book of downloads knows.
class BundlesDownloadWindow final : public Window {
public:
    struct BundlesDownloadWindowArgs final : IWindowArgs {
        core::Action OnCompleteButtonClick;
        core::Action OnRepeat;  // asks again for content that has failed
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void Update() override;
    void UpdateDownloadingStats();
    void ShowLoadingState();
    void OnAllAssetsDownloaded(bool hasErrors);
    void OnDownloadBtnClick();
    void OnCompleteBtnClick();

    engine::Ref<engine::Label> _title, _loadingDescription, _progressbarText, _completeDescription;
    engine::Ref<engine::Object> _loadingPanel, _completePanel;
    engine::Ref<engine::Slider> _progressbar;
    engine::Ref<SimpleTextButton> _downloadBtn, _completeBtn;
    BundlesDownloadWindowArgs _args;
    Subscription _closeCallback;
    // Whether a download has failed; the book is empty then, and all has to be asked for again.
    bool _hasFailed = false;
};

BundlesDownloadWindow& OpenBundlesDownloadWindow(const BundlesDownloadWindow::BundlesDownloadWindowArgs& args,
                                                 bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui
