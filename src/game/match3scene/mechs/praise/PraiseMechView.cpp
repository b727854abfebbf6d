/*
 * Turns a praise from the mech into a text of the current locale data and passes it to the level's
 * HUD.
 */
#include "game/match3scene/mechs/praise/PraiseMechView.h"

#include "game/library/LocaleLibrary.h"
#include "game/match3scene/ILevelHud.h"

namespace game::match3scene {

std::string PraiseMechView::GetPraiseText(match3::PraiseId praiseId) {
    const auto& texts = library::LocaleLibrary::Instance()->Data()->overlays.popup;
    switch (praiseId) {
        case match3::PraiseId::GOAL: return texts.oneMoreGoal;
        case match3::PraiseId::COMBO: return texts.comboEffect;
        case match3::PraiseId::AUTO_MATCH: return texts.multiMatch;
        // An id without a text of its own gives an empty string, which is still passed to
        // ShowPraise.
        default: return "";
    }
}

void PraiseMechView::OnPraiseIsNeedToShow(match3::PraiseId praiseId) {
    ILevelHud::Instance()->ShowPraise(GetPraiseText(praiseId));
}

}  // namespace game::match3scene
