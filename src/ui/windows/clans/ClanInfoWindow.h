#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/clans/TeamTab.h"

namespace ui {

// Somebody else's clan, which the player may join.
class ClanInfoWindow final : public Window {
public:
    using Clan = game::server::ClanGetCurrentResponse;
    struct ClanInfoWindowArgs final : IWindowArgs {
        std::shared_ptr<const Clan> CurrentClan;
        bool FromTop = false;  // whether the window was opened from the rankings
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void ShowHead();
    void SetUpJoinButton();
    void LearnWhetherAsked();  // marks the button if the clan has been asked already
    void MarkAsAsked();
    void OnJoinBtnClick();
    const std::string* WhyNot() const;  // why the player can't ask to join; null: he can

    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<engine::Label> _titleLabel, _clanHeadLabel, _clanHeadValue;
    engine::Ref<ClanFigures> _card;
    engine::Ref<SimpleTextButton> _joinBtn;
    engine::SpritePtr _disbledBtnSprite;
    std::shared_ptr<const Clan> _currentClan;
    bool _alreadySendClanJoin = false, _fromTop = false;
};

void OpenClanInfoWindow(const game::server::ClanGetCurrentResponse& clan, bool fromTop, bool useQueue = true,
                        engine::Object* opener = nullptr);

}  // namespace ui
