#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "game/server/requests/Clans.h"
#include "ui/framework/BaseButton.h"

namespace ui {

// A member of a clan in a list: the place, the name, and what there is room for.
class MemberClanItem final : public engine::Component {
public:
    using Member = game::server::ClanGetCurrentResponse::Member;
    void Load(const Member& member, int index, void (*onTap)(int uid) = nullptr);
    void Fields(engine::FieldList& list) override;

private:
    void ShowPlace(int place);

    engine::Ref<engine::Label> _playerNameValue, _rankNameValue, _currentStarsValue, _currentLevelValue, _rank,
        _topRank;
    engine::Ref<engine::Picture> _rankImage;
    std::vector<engine::SpritePtr> _rankDesign;  // the pictures of the first places
    engine::Ref<BaseButton> _button;
    Subscription _click;
};

std::string RankName(int rank);  // what a member of that rank is called

}  // namespace ui
