#pragma once
#include <vector>

#include "engine/Math.h"

namespace engine {

// A curve through all points, as short straight pieces with the distance at which each ends.
class Path {
public:
    explicit Path(const std::vector<Vec2>& points);
    Vec2 At(float part) const;  // the point at that part of the path's length, 0 to 1

private:
    struct End {
        Vec2 point;
        float distance;
    };
    void Add(Vec2 point);
    std::vector<End> _ends;
};

}  // namespace engine
