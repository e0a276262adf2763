#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class EffectBatch;
struct AnimationCurve;
struct EffectPaint;
struct Gradient;

/// A band through points of the world.
struct Ribbon {
    std::vector<Vector3> Points;
    float Width = 0.1f;                               // m
    const AnimationCurve* WidthOverLength = nullptr;  // times the width, over 0..1; no keys: even
    const Gradient* ColorOverLength = nullptr;
    bool IsFlat = false;  // lies on the ground; otherwise it faces the camera

    void Draw(EffectBatch& batch, const EffectPaint& paint) const;
};

}  // namespace engine
