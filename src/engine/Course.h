#pragma once
#include <cstdint>

namespace engine {

// How the hands of all clocks that show the time of day are moved, so that developers needn't wait for tomorrow. Whoever
// has the same course has the same time.
struct Course {
    int64_t begin = 0;  // Unix time in milliseconds from which on they go faster
    int64_t ahead = 0;  // in milliseconds
    int pace = 1;       // so many seconds pass in each

    bool IsUsual() const { return ahead == 0 && pace == 1; }
    int64_t At(int64_t utcMilliseconds) const {
        return utcMilliseconds + ahead + (utcMilliseconds - begin) * (pace - 1);
    }
};

// Of this program: Clock::UtcMilliseconds follows it, and nothing else.
const Course& CurrentCourse();
void SetCourse(const Course& course);

}  // namespace engine
