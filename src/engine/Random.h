#pragma once

// Chance for what is only seen. The board's rules draw from the round's own generator.
namespace engine::random {

void Seed(unsigned seed);  // for runs that must look the same
int Below(int n);          // 0 to n - 1
float Between(float from, float to);

}  // namespace engine::random
