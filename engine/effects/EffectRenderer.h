#pragma once
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/effects/EffectLook.h"
#include "engine/render/Renderer.h"

namespace engine {

class Camera;

/// The flat pieces of one frame, drawn all at once from far to near.
class EffectBatch {
public:
    struct Corner {
        float Place[3];
        float Spot[2];  // -1..1 over the piece
        std::uint32_t Tone;
        std::uint8_t Look, Shine, Seed;
        std::uint8_t Fade;  // height above the ground where it begins to vanish, in 32nds of a metre
    };
    struct Piece {
        float Distance;
        Corner Corners[4];  // around it
    };

    EffectBatch(Vector3 eye, Vector3 right, Vector3 up, Vector3 forward)
        : Eye(eye), Right(right), Up(up), Forward(forward) {}
    const Vector3 Eye, Right, Up, Forward;  // of the camera

    /// A rectangle around its middle; the two vectors lead from there to the middles of its sides.
    void Add(const EffectPaint& paint, Vector3 middle, Vector3 right, Vector3 up, Color tone, std::uint8_t seed = 0);
    /// A part of the texture with letters and icons, given by its upper left and lower right corners, 0..1.
    void AddPicture(Vector3 middle, Vector3 right, Vector3 up, Color tone, Vector2 from, Vector2 to);
    /// One piece of a band, between two cross lines. `along`: their places on the whole band, 0..1.
    void AddBand(const EffectPaint& paint, const Vector3 (&from)[2], const Vector3 (&to)[2], Color fromTone,
                 Color toTone, float fromAlong, float toAlong);
    std::vector<Piece> Pieces;
};

/// Something made of flat pieces: particles, trails, lines, marks on surfaces.
class EffectRenderer : public Renderer {
public:
    EffectPaint Paint;  // how it looks; a material only gives it a name, for code that sorts renderers by theirs

    virtual void Draw(EffectBatch& batch) const = 0;

    /// Updates all effects; called by the frame loop once everything else has moved.
    static void StepAll();
    static std::span<EffectRenderer* const> All();  // active ones; removed ones are nullptr

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void Step() {}  // once per frame
};

}  // namespace engine
