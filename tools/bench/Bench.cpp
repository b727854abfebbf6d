/*
 * Runs the registered groups of measurements and prints their figures. A Group enters itself in a
 * shared list while the program's static objects are built, so main finds the list filled and only
 * picks from it by name. The replaced operators new count into one number, and a group takes the
 * difference of two readings of Allocations around the work it measures.
 */
#include "Bench.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <new>
#include <string_view>
#include <vector>

#include "base/Log.h"
#include "engine/draw/Texture.h"

static long allocations = 0;  // of the main thread, as good as alone here

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
// Memory comes from malloc above, so it has to go back through free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace bench {

// A static within the function is built at the first call, so groups in other sources can register
// in whatever order their static objects are built.
static std::vector<const Group*>& Groups() {
    static std::vector<const Group*> groups;
    return groups;
}

Group::Group(const char* name, void (*run)(), Log log) : name(name), run(run), log(log) { Groups().push_back(this); }

void Report(const char* name, double value, const char* unit) {
    // Whole values print without a fraction, others with four significant digits: 12.3456 becomes
    // 12.35.
    const bool isCount = value == std::floor(value);
    std::printf(isCount ? "%s %.0f %s\n" : "%s %.4g %s\n", name, value, unit);
}

long Allocations() { return allocations; }

double ProcessorMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double Megabytes(const std::set<const engine::Texture*>& textures) {
    double bytes = 0;
    // Four bytes a pixel, and a third more for the smaller copies (1/4 + 1/16 + ...): 1024 x 1024
    // gives 5.33 MB.
    for (const auto* texture : textures) bytes += 4. / 3 * 4 * texture->Width() * texture->Height();
    return bytes / (1 << 20);
}

}  // namespace bench

// bench [GROUP...]: the named ones, or all.
int main(int count, char** arguments) {
    std::vector<std::string_view> wanted(arguments + 1, arguments + count);
    // Names are checked before a group runs, so a misspelt one costs no half-done measurement.
    for (auto name : wanted)
        if (std::ranges::find(bench::Groups(), name, &bench::Group::name) == bench::Groups().end())
            return std::fprintf(stderr, "there is no group %s\n", name.data()), 1;
    for (auto* group : bench::Groups()) {
        bool chosen = wanted.empty();
        for (auto name : wanted) chosen |= name == group->name;
        if (!chosen) continue;
        // Held until the group has run; an empty Subscription stands for no log.
        auto log = group->log == bench::Log::ToConsole ? logs::ToConsole() : Subscription();
        group->run();
    }
}
