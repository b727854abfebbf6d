/*
 * Keeps the best praise earned since the last rest and hands it to the listener at the next one.
 */
#include "match3/mechs/praise/PraiseMech.h"

#include <utility>

namespace match3 {

static constexpr int AUTO_MATCH_PRAISE_NEED_MATCH_COUNT = 3;

// Worth does not follow the enum's numbers: AUTO_MATCH is 3 there but ranks below GOAL and COMBO.
static int Rank(PraiseId praise) {
    switch (praise) {
        case PraiseId::COMBO: return 3;
        case PraiseId::GOAL: return 2;
        case PraiseId::AUTO_MATCH: return 1;
        case PraiseId::NONE: break;
    }
    return 0;
}

void PraiseMech::Schedule(PraiseId praise) {
    if (listener && Rank(praise) > Rank(_scheduledPraise)) _scheduledPraise = praise;
}

void PraiseMech::OnMatchBlow() {
    if (listener && ++_autoMatchCount == AUTO_MATCH_PRAISE_NEED_MATCH_COUNT) Schedule(PraiseId::AUTO_MATCH);
}

void PraiseMech::ReactOnStability() {
    _autoMatchCount = 0;
    // Both fields are cleared even when nothing is shown, so a praise that is held back is lost,
    // not put off.
    const PraiseId praise = std::exchange(_scheduledPraise, PraiseId::NONE);
    const bool canShow = !std::exchange(_canNotShowPrize, false);
    if (canShow && listener && praise != PraiseId::NONE) listener->OnPraiseIsNeedToShow(praise);
}

}  // namespace match3
