#pragma once
#include <string>
#include <vector>

#include "Bench.h"
#include "TempFolder.h"
#include "online/OnlineGame.h"

namespace bench {

// Frames of a sixtieth of a second, and what each has taken of the processor.
class Frames {
public:
    explicit Frames(engine::Stage& stage) : _stage(stage) {}

    void Run(int count = 1);
    template <class F>
    void RunAfter(F step) {  // runs one, which the step counts for
        const double begin = ProcessorMilliseconds();
        step();
        RunSince(begin);
    }

    double Median() const;
    double Slowest() const;
    double Fastest() const;
    void Report(const std::string& name) const;  // reports draw calls, the median and the slowest hundredth

private:
    void RunSince(double begin);
    double At(size_t percent) const;

    engine::Stage& _stage;
    std::vector<double> _milliseconds;
    int _drawCalls = 0;  // the most that one of them has had
};

// The game of a new player without a server, from when it plays on. What it keeps goes with it.
struct PlayedGame : TempFolder, HiddenGame {
    explicit PlayedGame(const app::FirstLevel& first, const services::TestAnswers& answers = {});
    void Pass(int frames) { Frames(stage).Run(frames); }
};

}  // namespace bench
