/*
 * Listens to the praise mech and shows its messages; the text lookup is static, so it works
 * without a view.
 */
#pragma once
#include <string>

#include "game/match3scene/round/MechView.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace game::match3scene {

class PraiseMechView final : public ListeningMechView<match3::PraiseMech, match3::IPraiseMechListener> {
public:
    static std::string GetPraiseText(match3::PraiseId praiseId);

private:
    void OnPraiseIsNeedToShow(match3::PraiseId praiseId) override;
};

}  // namespace game::match3scene
