#pragma once
#include "devtools/hud/FactWidget.h"

namespace devtools {

// How many frames a second there were in the last half second.
class FpsWidget final : public FactWidget {
public:
    void Draw() override;

private:
    std::string Fact() override;
    float _accum = 0;
    int _frames = 0;
};

// What the program has taken from its own store of memory. A tap gives back to the system what is free of it.
class HeapWidget final : public FactWidget {
public:
    void Initialize() override;

private:
    std::string Fact() override;
};

}  // namespace devtools
