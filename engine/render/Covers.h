#pragma once
#include <array>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/render/Visibility.h"

namespace engine {

struct ShapeInstance;

/// The walls that take up most of a picture. What is completely behind one of them needn't be drawn.
class Covers {
public:
    void Start(Vector3 eye);
    /// Any solid box; does nothing with small ones.
    void Add(const ShapeInstance& box);
    /// `half`: of a box along the world's axes; `radius`: how far the thing may reach beyond it.
    bool Hide(Vector3 centre, Vector3 half, float radius = 0) const;

private:
    struct Cover {
        std::array<Frustum::Plane, 9> Planes;  // the visible sides, and from the eye past the edges around them
        int Count = 0;
        float Size = 0;  // seen from the eye, relative to the distance
    };
    Vector3 _eye{0};
    std::vector<Cover> _covers;
};

}  // namespace engine
