#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class ForwardVectorType { BodyForward, Input, CameraForward, InputThenCameraForward };
DESCRIBE_ENUM(ForwardVectorType, BodyForward, Input, CameraForward, InputThenCameraForward)

/// How targets are ranked.
struct TargetsSearchConfig {
    float DistanceFactor = 0;
    AnimationCurve AngleFactor;
    ForwardVectorType ForwardType = ForwardVectorType::BodyForward;

    DESCRIBED(TargetsSearchConfig)
};

}  // namespace game
