#include "engine/animation/Limb.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"

namespace engine {

Vector3 PlaceJoint(Vector3 root, Vector3 target, float upperLength, float lowerLength, Vector3 bend) {
    Vector3 along = Normalized(target - root);
    float farthest = (upperLength + lowerLength) * 0.999f, nearest = std::abs(upperLength - lowerLength) * 1.001f;
    float distance = std::max(std::min(Distance(root, target), farthest), std::max(nearest, 1e-4f));
    float foot = (upperLength * upperLength + distance * distance - lowerLength * lowerLength) * 0.5f / distance;
    float height = std::sqrt(std::max(0.0f, upperLength * upperLength - foot * foot));
    return root + along * foot + Normalized(Cross(along, Cross(bend, along))) * height;
}

}  // namespace engine
