#pragma once
#include "engine/base/Vector.h"

namespace engine {

/// Where the knee or elbow goes when a limb of two bones reaches from `root` for `target`. `bend`: the direction it
/// bends towards. A limb never quite straightens, nor folds up.
Vector3 PlaceJoint(Vector3 root, Vector3 target, float upperLength, float lowerLength, Vector3 bend);

}  // namespace engine
