#pragma once
#include "ui/components/TextBackgroundButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/profile/FaceItems.h"

namespace ui {

// All pictures and frames, on a page each: the player chooses from those that he has, and buys others.
class FramesWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void BeginShow() override;
    void ShowPage(bool ofFrames);  // shows pictures or frames, in both twins

    engine::Ref<engine::Label> _titleLabel;
    engine::Ref<TextBackgroundButton> _framesBtn, _avatarsBtn;
    engine::Ref<InfiniteScroll> _framesPage, _avatarsPage;  // pages with three cards in each row
    bool _isOfFrames = false;
    std::vector<game::library::Row<game::library::AvatarsLibItem>> _avatars;
    std::vector<game::library::Row<game::library::FramesLibItem>> _frames;
};

FramesWindow& OpenFramesWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui
