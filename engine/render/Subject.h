#pragma once
#include <array>
#include <optional>

#include "engine/base/Vector.h"

namespace engine {

class SceneObject;
class ShapeRenderer;
struct ShapeInstance;

/// How something gives way to the subject of the picture.
struct Fading {
    static constexpr float All = 100;  // m: whatever is gone up to there needn't be drawn
    float Opacity = 1;                 // of what stands before the subject
    float Gone = 0;                    // m from the eye: nearer than this it is not drawn
    float Whole = 0;                   // m from the eye: from here on only the subject matters
    float Width = 1;                   // of the view that it opens, against the subject's half size; 0: it fades evenly
    float Left = 1;                    // of all of it, besides

    static constexpr Fading Evenly(float opacity) { return {opacity, opacity > 0 ? 0 : All, 0, 0}; }
};

/// Whom the picture is about. What stands between the eye and him gets see-through there, and what is right before the
/// lens disappears. How much follows from places alone, nothing is remembered, so nothing can flicker.
struct Subject {
    Vector3 Middle{0};
    Vector2 HalfSize{0};                      // m, sideways and upwards; 0: the picture is about nobody
    float Foot = 0;                           // m, height of the ground under him
    float Depth = 0;                          // m before his middle: from here on all stays whole
    std::array<const SceneObject*, 2> Own{};  // his body and his car; only compared
    float OwnOpacity = 1;                     // of these: who looks through a scope doesn't see himself
    /// The eye comes into these, as into a bus behind him: all of such a thing disappears, for its shell can't be seen
    /// from within, but its wheels can.
    struct Entered {
        const SceneObject* Thing = nullptr;  // only compared
        float Within = 0;                    // m; grows from 0 while the eye comes near, to 1.5 inside
    };
    std::array<Entered, 8> Around{};
    float Indoors = 0;  // m that the eye is behind the front of a house, before which he stands; 0: it is outside

    bool IsSomebody() const { return HalfSize.x > 0; }
    /// Nothing: all of it stays whole.
    std::optional<Fading> FadingOf(const ShapeRenderer& renderer, Vector3 eye) const;
    /// Whether any of the shape may be less than whole; `layer`: of its renderer.
    bool IsHiddenBy(const ShapeInstance& shape, const Fading& fading, Vector3 eye, int layer) const;

    /// How much is left of a dot of something that fades, 0..1. The shader does the same.
    float SolidityAt(Vector3 dot, const Fading& fading, Vector3 eye) const;
};

}  // namespace engine
