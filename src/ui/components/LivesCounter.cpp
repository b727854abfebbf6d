/*
 * Shows the player's lives and the time that goes with them. Each frame LateUpdate takes a fresh
 * State and compares it with the one on screen, and Show rewrites the parts only if they differ.
 */
#include "ui/components/LivesCounter.h"

#include <fmt/format.h>

#include "engine/scene/Fields.h"
#include "game/library/TimeUtil.h"
#include "game/library/texts/HudTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LivesCounter, Component, _count, _time, _livesIcon, _infinityIcon, Optional(_plusIcon))

LivesCounter::State LivesCounter::Current() {
    const auto& lives = *game::player::Player::Instance()->Lives();
    const bool areInfinite = lives.IsInfinite();
    // The time runs to the end of infinite lives, or else to the next life.
    return {.count = lives.FakeCount(),
            .areFull = lives.FakeCount() >= lives.MaxCount(),
            .areInfinite = areInfinite,
            .secondsLeft = areInfinite ? lives.InfiniteLivesTimeLeft() : lives.GetFakeTimeToAutoIncrement()};
}

void LivesCounter::LateUpdate() {
    if (const State lives = Current(); lives != _shown) Show(lives);
}

// With words there is no room for hours.
static std::string TimeText(int seconds) {
    using game::library::TimeUtil;
    const int hours = seconds / TimeUtil::SECONDS_PER_HOUR;
    // 3725 seconds read "1:02:05". Less than an hour, or a day and more, is left to TimeUtil.
    return hours > 0 && hours < TimeUtil::HOURS_PER_DAY
               ? fmt::format("{}:{:02}:{:02}", hours, seconds / 60 % 60, seconds % 60)
               : TimeUtil::SecondsToTimeString(seconds, true);
}

void LivesCounter::Show(const State& lives) {
    _shown = lives;
    _livesIcon->SetActive(!lives.areInfinite);
    _infinityIcon->SetActive(lives.areInfinite);
    // Infinite lives have a time to show even when the count is full; only full, finite lives show
    // the text instead.
    const bool isTimed = lives.areInfinite || !lives.areFull;
    if (_plusIcon) _plusIcon->SetActive(isTimed);
    _count->SetText(std::to_string(lives.count));
    _time->SetText(isTimed ? TimeText(lives.secondsLeft) : game::library::Texts<game::library::HudTexts>()->lives.all);
}

}  // namespace ui
