#pragma once
#include <cstdint>

#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

/// What a rig camera shows. Extensions modify it at each stage.
struct RigState {
    float FieldOfView = 50;  // degrees, vertical
    Vector3 Position{0};
    Quaternion RawOrientation{1, 0, 0, 0};
    Vector3 PositionCorrection{0};                 // added to the position
    Quaternion OrientationCorrection{1, 0, 0, 0};  // after the raw one
    Vector3 ReferenceUp{0, 1, 0};

    Vector3 FinalPosition() const { return Position + PositionCorrection; }
    Quaternion FinalOrientation() const { return RawOrientation * OrientationCorrection; }
};

/// In this order. The orientation is known in all of them, except for the changes made by the aim.
enum class RigStage : std::uint8_t { Body, Aim, Noise, Finalize };
DESCRIBE_ENUM(RigStage, Body, Aim, Noise, Finalize)

}  // namespace engine
