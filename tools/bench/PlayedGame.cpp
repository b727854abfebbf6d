/*
 * Runs a stage frame by frame, keeps the processor time of each frame and the highest number of
 * draw calls, and reports them under a given name. Every frame goes through RunSince, whether it
 * is run plainly or after a step whose time counts too. The statistics need at least one frame to
 * have run. PlayedGame supplies a stage whose game is already playing.
 */
#include "PlayedGame.h"

#include <algorithm>

namespace bench {

void Frames::Run(int count) {
    while (count-- > 0) RunSince(ProcessorMilliseconds());
}

void Frames::RunSince(double begin) {
    _stage.Run(1 / 60.f);
    _milliseconds.push_back(ProcessorMilliseconds() - begin);
    _drawCalls = std::max(_drawCalls, _stage.window.DrawCalls());
}

// Sorts a copy, so the frames keep their order. Of 200 frames, 99 picks index 198 and 50 picks
// index 100; percent must stay below 100, or at() throws, as it does without frames.
double Frames::At(size_t percent) const {
    std::vector<double> sorted = _milliseconds;
    std::ranges::sort(sorted);
    return sorted.at(sorted.size() * percent / 100);
}

double Frames::Median() const { return At(50); }

double Frames::Slowest() const { return std::ranges::max(_milliseconds); }
double Frames::Fastest() const { return std::ranges::min(_milliseconds); }

void Frames::Report(const std::string& name) const {
    bench::Report((name + ".draw_calls").c_str(), _drawCalls, "calls");
    bench::Report((name + ".work_ms").c_str(), Median(), "ms");
    bench::Report((name + ".work_p99_ms").c_str(), At(99), "ms");
}

// TempFolder is the first base, so its path exists before HiddenGame is built and until after it
// is gone.
PlayedGame::PlayedGame(const app::FirstLevel& first, const services::TestAnswers& answers)
    : HiddenGame(path, {}, {.first = first, .answers = answers}) {
    stage.RunUntil([this] { return game.IsPlaying(); });
}

}  // namespace bench
