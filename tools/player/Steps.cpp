/*
 * Carries out one step given as text and returns what there is to tell about it. TakeStep handles
 * the steps that concern time, the start and the end of the game itself, and passes the others to
 * devtools with the running player, so "start" has to come before those.
 */
#include "player/Steps.h"

#include <fmt/format.h>

#include <csignal>
#include <cstdio>

#include "TimeText.h"
#include "core/util/TimeUtil.h"
#include "devtools/steps/Television.h"
#include "game/meta/ads/GameAdsController.h"
#include "player/Diary.h"

static int64_t ReadTime(std::string_view text) {
    if (const auto seconds = SecondsOf(text)) return *seconds;
    throw Failure(fmt::format("\"{}\" isn't a time such as 20m", text));
}

// Offers look about them every 60 frames.
static std::string Live(Game& game, int64_t seconds) {
    // Each round is one frame that takes up to a minute and 59 that take no time, 60 together, so
    // offers get their look once a round. 90 seconds make two rounds, of 60 and 30 seconds.
    constexpr int64_t Minute = core::TimeUtil::SECONDS_PER_MINUTE;
    Diary diary;
    for (int64_t left = seconds; left > 0; left -= Minute) {
        game.Wait(std::min(left, Minute));
        for (int frame = 1; frame < 60; ++frame) game.RunFrame();
        diary.Look();
    }
    return diary.Text();
}

// The next advert needs a moment to load. One that never says how it ended has failed after a minute.
static std::string WatchTelevision(Game& game) {
    using services::EAdStatus;
    const auto& adverts = *game::meta::GameAdsController::Instance();
    for (int second = 0; second < 3 && !adverts.CanShowAds(game::shared::EAdsPlace::DailyAdsTV); ++second) game.Wait(1);
    // Started means that no answer has come yet. The callback writes here by reference, perhaps
    // only during a later frame, so this function must not return before the answer unless the
    // advert was refused.
    EAdStatus end = EAdStatus::Started;
    if (auto refusal = devtools::WatchTelevision([&](EAdStatus status) { end = status; }); !refusal.empty())
        return refusal;
    while (end == EAdStatus::Started) game.Wait(1);
    return end == EAdStatus::Watched ? "it was watched" : end == EAdStatus::Skipped ? "it was skipped" : "it failed";
}

std::string TakeStep(Game& game, std::string_view text) {
    // The comma runs the step first and then gives the text to return, since Wait itself returns
    // nothing.
    if (text.starts_with("wait:")) return game.Wait(ReadTime(text.substr(5))), "";
    if (text.starts_with("live:")) return Live(game, ReadTime(text.substr(5)));
    if (text == "start") return game.Start(), "";
    if (text == "tv") return WatchTelevision(game);
    if (text == "kill") {
        // SIGKILL can't be caught and leaves no time to flush, so what was printed so far would be
        // lost without this.
        std::fflush(stdout);
        std::raise(SIGKILL);
    }
    return devtools::Step::Take(game.Player(), text);
}

std::string StepsHelp() {
    return fmt::format("  {:24}{}\n  {:24}{}\n  {:24}{}\n  {:24}{}\n", "wait:TIME", "90s, 20m, 5h or 3d", "live:TIME",
                       "lets so much time pass minute by minute, and prints what offers do meanwhile", "start",
                       "ends the game and starts it again; the first step of all", "kill",
                       "ends the game as a crash would") +
           devtools::Step::Help();
}
