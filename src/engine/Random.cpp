/*
 * Draws chance from one generator shared by all callers, so after Seed the same calls in the same
 * order give the same values.
 */
#include "engine/Random.h"

#include <random>

namespace engine::random {

static std::mt19937 generator{std::random_device()()};

void Seed(unsigned seed) { generator.seed(seed); }
// Needs n of at least 1, as the bounds are inclusive.
int Below(int n) { return std::uniform_int_distribution(0, n - 1)(generator); }
float Between(float from, float to) { return from + (to - from) * std::uniform_real_distribution(0.f, 1.f)(generator); }

}  // namespace engine::random
