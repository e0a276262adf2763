#pragma once
#include <array>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct LaneConnection;

/// The path across a crossing, measured in metres: the connection's own parameter doesn't grow evenly along its curve.
class CrossingWay {
public:
    void Follow(const LaneConnection& connection);
    float Length() const { return _distances.back(); }
    Vector3 PointAt(float metres) const;    // straight on before its start and beyond its end
    float DistanceAt(Vector3 place) const;  // of its nearest point

private:
    static constexpr std::size_t Count = 41;
    std::array<Vector3, Count> _points{};
    std::array<float, Count> _distances{};  // m, from the start
};

}  // namespace game
