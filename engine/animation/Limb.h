#pragma once
#include "engine/base/Vector.h"

namespace engine {

/// Where the knee or elbow goes when a limb of two bones reaches from `root` for `target`. `bend`: the side to which it
/// bends. A limb never quite stretches, nor folds on itself.
Vector3 PlaceJoint(Vector3 root, Vector3 target, float upperLength, float lowerLength, Vector3 bend);

}  // namespace engine
