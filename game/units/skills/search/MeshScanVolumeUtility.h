#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MeshScanVolumeConfig;

/// The cone that a weapon searches, in its own space: forward is z, the side is x.
struct MeshScanVolumeUtility {
    static Vector3 GetGeneratrix(const MeshScanVolumeConfig& config);          // its slanted side
    static float GetGeneratrixAngle(const MeshScanVolumeConfig& config);       // against forward, degrees
    static Vector3 GetExtendedConeOrigin(const MeshScanVolumeConfig& config);  // the tip; zero for a tube
};

}  // namespace game
