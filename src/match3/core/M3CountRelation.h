#pragma once
#include <string>

namespace match3 {

// So many of so many: turns, goals, layers of an element. Nothing keeps the counts in bounds.
class M3CountRelation {
public:
    M3CountRelation() = default;
    M3CountRelation(int totalCount, int currentCount, bool tryShiftToZeroRatio) {
        Load(totalCount, currentCount, tryShiftToZeroRatio);
    }
    // Shifted to zero, what is already done isn't part of it: 4 of 10 becomes 0 of 6.
    void Load(int totalCount, int currentCount, bool tryShiftToZeroRatio);
    void LoadLimit(int limit);  // 0 of `limit`, or of any number if that is below 1

    int CurrentCount() const { return _currentCount; }
    int TotalCount() const { return _totalCount; }
    int LeftCount() const { return _totalCount - _currentCount; }
    float Ratio() const;        // the part that is done; 1 if the total is 0
    float NormalRatio() const;  // the same within 0 and 1
    bool IsComplete() const { return _totalCount == 0 || _currentCount >= _totalCount; }

    void Increment(int delta = 1) { _currentCount += delta; }
    void Decrement(int delta = 1) { _currentCount -= delta; }
    void ResetCurrentCount(int currentCount) { _currentCount = currentCount; }
    void ShiftTotalCount(int delta) { _totalCount += delta; }
    void SetComplete() { _currentCount = _totalCount; }
    std::string ToString() const;

private:
    int _currentCount = 0, _totalCount = 0;
};

}  // namespace match3
