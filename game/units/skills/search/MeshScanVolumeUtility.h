#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MeshScanVolumeConfig;

/// The cone in which a weapon looks for targets, in local coordinates: z is forward, x sideways.
struct MeshScanVolumeUtility {
    static Vector3 GetGeneratrix(const MeshScanVolumeConfig& config);          // its slanted side
    static float GetGeneratrixAngle(const MeshScanVolumeConfig& config);       // from the forward direction, degrees
    static Vector3 GetExtendedConeOrigin(const MeshScanVolumeConfig& config);  // the tip; zero for a cylinder
};

}  // namespace game
