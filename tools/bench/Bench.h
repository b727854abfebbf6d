#pragma once
#include <algorithm>
#include <chrono>
#include <set>

namespace engine {
class Texture;
}

// What things cost: one line a figure, "name value unit". A source registers each of its groups:
//
//     static const bench::Group frame{"frame", [] { ... bench::Report("frame.work_ms", ..., "ms"); }};
namespace bench {

enum class Log { ToConsole, Off };

struct Group {
    Group(const char* name, void (*run)(), Log log = Log::ToConsole);
    const char* name;
    void (*run)();
    Log log;
};

void Report(const char* name, double value, const char* unit);

long Allocations();  // how often `new` was called since the program's start

// The processor's time that this thread has used: on a busy machine a single frame's time by the clock tells little.
double ProcessorMilliseconds();

// What these textures take on the card, with the smaller copies that it keeps.
double Megabytes(const std::set<const engine::Texture*>& textures);

// The average time of one call, in milliseconds.
template <class F>
double Time(int calls, F call) {
    auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < calls; ++i) call();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count() / calls;
}

// The average time of a call in the best of ten rounds: what else the machine does counts less.
template <class F>
double BestTime(int calls, F call) {
    double best = Time(calls, call);
    for (int i = 1; i < 10; ++i) best = std::min(best, Time(calls, call));
    return best;
}

}  // namespace bench
