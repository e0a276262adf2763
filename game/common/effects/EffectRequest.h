#pragma once
#include <optional>
#include <string>
#include <utility>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

class EffectPreset;

/// Requests a pooled effect, by preset or just by tag.
struct EffectRequest {
    EffectRequest(Vector3 position, const EffectPreset* effect, Transform* parent)
        : Position(position), Effect(effect), Parent(parent) {}
    EffectRequest(Vector3 position, std::string effectTag, Transform* parent = nullptr)
        : EffectTag(std::move(effectTag)), Position(position), Parent(parent) {}

    std::string EffectTag;
    Vector3 Position;
    const EffectPreset* Effect = nullptr;
    Ref<Transform> Parent;       // none: it stays where it is
    std::optional<float> Power;  // of its cause, 0..1; none: the effect stays as authored
};

}  // namespace game
