#pragma once
#include <cstddef>
#include <cstdint>
#include <utility>

namespace match3 {

// The round's generator. Every random choice of the model draws from it, in the order of the rules: one draw more or
// less changes all that follows.
class M3Randomizer {
public:
    void SetSeed(int seed);  // 1 to 2147483646; from 0 every draw is 0

    float GetValue();  // 0 to below 1
    float GetFloat(float minValue, float maxValue) { return minValue + (maxValue - minValue) * GetValue(); }
    int GetInt(int variantCount);            // 0 to variantCount - 1; draws for a count of 0 too
    int GetInt(int minValue, int maxValue);  // both included
    bool GetBool(float trueProbability) { return GetValue() < trueProbability; }

    template <class T>
    T ChooseOneOf(T variant1, T variant2, float variant1Probability) {
        return GetValue() < variant1Probability ? variant1 : variant2;
    }
    template <class List>
    const auto& ChooseFromList(const List& list) {
        return At(list, GetInt(static_cast<int>(list.size())));
    }
    template <class List>
    const auto& ChooseFromListRange(const List& list, int rangeSize) {
        return At(list, GetInt(rangeSize));
    }

    template <class List>
    void ShuffleList(List& list) {
        ShuffleListRange(list, static_cast<int>(list.size()));
    }
    template <class List>
    void ShuffleListRange(List& list, int rangeSize) {
        for (int n = rangeSize; n > 1;) {
            const int k = GetInt(n--);
            if (k != n) std::swap(list[static_cast<size_t>(k)], list[static_cast<size_t>(n)]);
        }
    }

    int64_t State() const { return _currentSeed; }
    int64_t DrawCount() const { return _drawCount; }  // how many numbers were drawn since the seed was set

private:
    template <class List>
    static const auto& At(const List& list, int index) {
        return list.at(static_cast<size_t>(index));
    }

    int64_t _currentSeed = 0;
    int64_t _drawCount = 0;
};

}  // namespace match3
