#pragma once
#include <array>
#include <optional>

#include "engine/base/Vector.h"

namespace engine {

class SceneObject;
class ShapeRenderer;
struct ShapeInstance;

/// How something fades to keep the picture's subject in view.
struct Fading {
    static constexpr float All = 100;  // m: anything that fades this far out needn't be drawn
    float Opacity = 1;                 // of things in front of the subject
    float Gone = 0;                    // m from the eye: nearer than this it isn't drawn
    float Whole = 0;                   // m from the eye: beyond this it only fades in front of the subject
    float Width = 1;                   // of the opening in front of the subject, relative to his half size; 0: fades
                                       // evenly
    float Left = 1;                    // of the whole thing; multiplies the opacity

    static constexpr Fading Evenly(float opacity) { return {opacity, opacity > 0 ? 0 : All, 0, 0}; }
};

/// The person the picture is about. Things between the eye and him become see-through there, and things right in front
/// of the lens disappear. This depends only on current positions, so nothing can flicker.
struct Subject {
    Vector3 Middle{0};
    Vector2 HalfSize{0};                      // m, sideways and upwards; 0: no subject
    float Foot = 0;                           // m, height of the ground under him
    float Depth = 0;                          // m in front of his middle: everything beyond that stays whole
    std::array<const SceneObject*, 2> Own{};  // his body and his car; only compared
    float OwnOpacity = 1;                     // for these: a person looking through a scope doesn't see himself
    /// Things that the eye enters, like a bus behind him: such a thing disappears completely, as its shell can't be
    /// seen from inside, but its wheels can.
    struct Entered {
        const SceneObject* Thing = nullptr;  // only compared
        float Within = 0;                    // m; grows from 0 as the eye approaches, to 1.5 inside
    };
    std::array<Entered, 8> Around{};
    float Indoors = 0;  // m from the eye to the front wall, if it is inside a house behind him; 0: outside

    bool IsSomebody() const { return HalfSize.x > 0; }
    /// Nothing: it stays whole.
    std::optional<Fading> FadingOf(const ShapeRenderer& renderer, Vector3 eye) const;
    /// Whether any part of the shape may fade; `layer`: its renderer's.
    bool IsHiddenBy(const ShapeInstance& shape, const Fading& fading, Vector3 eye, int layer) const;

    /// How much remains of one point of something that fades, 0..1. The shader does the same.
    float SolidityAt(Vector3 dot, const Fading& fading, Vector3 eye) const;
};

}  // namespace engine
