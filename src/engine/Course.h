#pragma once
#include <cstdint>

namespace engine {

// How the hands of all clocks that show the time of day are moved, so that developers needn't wait for tomorrow.
// Whoever has the same course has the same time.
struct Course {
    int64_t begin = 0;  // Unix time in milliseconds from which on the clocks go faster
    int64_t ahead = 0;  // by how many milliseconds the clocks are ahead
    int pace = 1;       // how many seconds pass on the clocks in a real one

    bool IsUsual() const { return ahead == 0 && pace == 1; }
    int64_t At(int64_t utcMilliseconds) const {
        return utcMilliseconds + ahead + (utcMilliseconds - begin) * (pace - 1);
    }
};

int64_t DeviceUtcMilliseconds();  // Unix time as the device's own clock shows it, which no course moves

// The course of this program: Clock::UtcMilliseconds follows it, and nothing else.
const Course& CurrentCourse();
void SetCourse(const Course& course);

}  // namespace engine
