#pragma once
#include "engine/canvas/Label.h"
#include "game/server/requests/Clans.h"
#include "ui/components/people/ClanEmblem.h"

namespace ui {

// A player's clan, and what he is in it.
class ClanCard final : public engine::Component {
public:
    void Show(const game::server::ClanGetCurrentResponse& clan, int64_t uid);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _clanName, _clanRank, _clanStars;
    engine::Ref<ClanEmblem> _emblem;
};

}  // namespace ui
