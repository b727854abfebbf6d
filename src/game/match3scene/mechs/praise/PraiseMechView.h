#pragma once
#include <string>

#include "game/match3scene/round/MechView.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace game::match3scene {

class PraiseMechView final : public MechView<match3::PraiseMech>, public match3::IPraiseMechListener {
public:
    static std::string GetPraiseText(match3::PraiseId praiseId);

    void PerformLoad() override { Mech()->listener = this; }
    void PerformClear() override { Mech()->listener = nullptr; }
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}

private:
    void OnPraiseIsNeedToShow(match3::PraiseId praiseId) override;
};

}  // namespace game::match3scene
