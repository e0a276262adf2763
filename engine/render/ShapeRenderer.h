#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/render/Renderer.h"
#include "engine/render/ShapeModel.h"

namespace engine {

class Animator;

std::uint32_t PackColor(const Color& color, const Color& tint = {});

/// A shape as drawn: placed in the world, in the format sent to the graphics card.
struct ShapeInstance {
    float Position[3], Amount;
    float Size[3];
    float Seed;  // the same for all shapes of one renderer; makes identical houses light up differently
    _Float16 Taper[2], Shear, Bevel;
    std::int16_t Turn[4];
    std::uint32_t Main, Second;  // Main has the look instead of its opacity: surface + 8 * solid

    Solid GetSolid() const { return static_cast<Solid>(Main >> 27); }
    Surface GetSurface() const { return static_cast<Surface>(Main >> 24 & 7); }
    void SetLook(Solid solid, Surface surface) {
        Main = (Main & 0xFFFFFF) | static_cast<std::uint32_t>(surface) << 24 | static_cast<std::uint32_t>(solid) << 27;
    }
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& rotation);
};

/// A corner of a free-form surface, in the world.
struct SurfaceVertex {
    float Place[3], Normal[3];
    std::uint32_t Main;
    float Look, Amount;
};

/// Shows a model, and can move its parts with a person's bones.
class ShapeRenderer : public Renderer {
public:
    const ShapeModel* Model = nullptr;
    std::vector<Color> Colors;  // for the shapes with a slot
    Color Tint;                 // multiplies every colour
    float Glow = 1;             // multiplies the brightness of glowing shapes
    bool CastsShadow = true;

    void SetModel(const ShapeModel* model);
    void SetColor(int slot, Color color);  // from 1
    void SetTint(Color tint);

    /// At their current places in the world.
    const std::vector<ShapeInstance>& Instances() const;
    std::int64_t PlacedInFrame() const { return _placedInFrame; }  // when they last changed
    const std::vector<GroundMark>& Marks() const;
    const std::vector<engine::Glow>& Glows() const;
    bool HasBones() const;
    struct Surfaces {  // of the model's patches
        std::vector<SurfaceVertex> Vertices;
        std::vector<std::uint32_t> Triangles;
    };
    const Surfaces& Patches() const;
    struct GroundSurfaces : Surfaces {
        std::uint64_t Number = 0;  // a new one whenever they change
    };
    const GroundSurfaces& Ground() const;  // roads and lawns, which cast no shadow
    const ShapeRenderer* AsShapes() const override { return this; }

protected:
    void OnCreated() override;
    Bounds MeasureBounds() const override;
    bool IsRigid() const override { return true; }  // a person's bones stay within it

private:
    void Place() const;
    ShapeInstance Place(const Shape& shape, Vector3 scale, float seed) const;
    void Place(const Patch& patch) const;

    Animator* _animator = nullptr;  // on the same object or above it
    mutable std::vector<ShapeInstance> _instances;
    mutable Surfaces _patches;
    mutable GroundSurfaces _ground;
    mutable std::vector<GroundMark> _marks;
    mutable std::vector<engine::Glow> _glows;
    mutable std::int64_t _placedInFrame = -1;
    mutable std::uint32_t _materialChanges = 0;

    DESCRIBED(ShapeRenderer)
};

}  // namespace engine
