/*
 * Holds the arithmetic of a progress count: loading it, with or without what is already done, and
 * turning it into a ratio.
 */
#include "match3/core/M3CountRelation.h"

#include <fmt/core.h>

#include <limits>

#include "match3/core/M3Math.h"

namespace match3 {

void M3CountRelation::Load(int totalCount, int currentCount, bool tryShiftToZeroRatio) {
    // A complete count is left alone, so shifting can't make the total 0: 10 of 10 stays 10 of 10.
    const bool shift = tryShiftToZeroRatio && currentCount > 0 && currentCount < totalCount;
    _totalCount = shift ? totalCount - currentCount : totalCount;
    _currentCount = shift ? 0 : currentCount;
}

void M3CountRelation::LoadLimit(int limit) { Load(limit < 1 ? std::numeric_limits<int>::max() : limit, 0, false); }

float M3CountRelation::Ratio() const {
    return _totalCount == 0 ? 1 : static_cast<float>(_currentCount) / static_cast<float>(_totalCount);
}
float M3CountRelation::NormalRatio() const { return M3Math::Clamp(Ratio(), 0.0f, 1.0f); }
std::string M3CountRelation::ToString() const { return fmt::format("({}/{};{})", _currentCount, _totalCount, Ratio()); }

}  // namespace match3
