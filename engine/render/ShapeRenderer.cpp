/*
 * Turns a shared model into lists in world space, ready to draw: packed shapes, patches, ground,
 * marks and glows. Place() rebuilds all of these lists together, and their getters go through
 * Instances(), which first decides whether they are out of date. They are when TakeMoved() reports
 * it, when bones may have moved in a new frame, or when the count of material changes differs.
 * While placing, slots, materials and tint settle the final colours, which are then squeezed with
 * size, turn and look into a ShapeInstance.
 */
#include "engine/render/ShapeRenderer.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"

namespace engine {

std::uint32_t PackColor(const Color& c, const Color& tint) {
    // Clamped first, as a value above 1 would spill into the next channel's bits. Adding 0.5
    // rounds to the nearest: 0.5 gives 128.
    auto byte = [](float value) { return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(c.R * tint.R) | byte(c.G * tint.G) << 8 | byte(c.B * tint.B) << 16 | byte(c.A * tint.A) << 24;
}

namespace {

/// Packs five letters into one number; the shader unpacks them.
float PackWord(std::string_view word, std::size_t from) {
    int packed = 0;
    // Goes backwards, so the first letter ends up as the lowest digit in base 27: "AB" gives 1 + 2
    // * 27 = 55. Places past the end of the word and characters other than A to Z count as 0.
    for (std::size_t i = from + 5; i-- > from;) {
        const char letter = i < word.size() ? word[i] : ' ';
        packed = packed * 27 + (letter >= 'A' && letter <= 'Z' ? letter - 'A' + 1 : 0);
    }
    // Five letters give at most 27^5 - 1 = 14348906, which is below 2^24 and so exact in a float;
    // a sixth would not fit.
    return static_cast<float>(packed);
}

}  // namespace

DESCRIBE(ShapeRenderer, Model, Materials, Colors, Tint, Glow, CastsShadow)

void ShapeRenderer::OnCreated() {
    Renderer::OnCreated();
    _animator = Object().GetInParents<Animator>(true);
}

void ShapeRenderer::SetModel(const ShapeModel* model) {
    // Only the pointer is kept: the model has to outlive its use here.
    Model = model;
    Remeasure();
}
void ShapeRenderer::SetColor(int slot, Color color) {
    auto index = static_cast<std::size_t>(slot - 1);
    // Slots skipped on the way get a default Color, which from then on replaces the Main of their
    // shapes.
    if (Colors.size() <= index) Colors.resize(index + 1);
    if (Colors[index] == color) return;
    Colors[index] = color;
    Changed();
}
void ShapeRenderer::SetTint(Color tint) {
    if (Tint == tint) return;
    Tint = tint;
    Changed();
}

// Needs both an animator and at least one shape tied to a bone; otherwise the shapes stay put
// relative to the object.
bool ShapeRenderer::HasBones() const {
    return _animator != nullptr && Model != nullptr &&
           std::any_of(Model->Shapes.begin(), Model->Shapes.end(), [](const Shape& shape) { return shape.Bone >= 0; });
}

constexpr float WholeTurn = 32767;  // 1 in a shape's Turn

// Turn holds x, y, z, w, while the constructor takes w first.
Quaternion ShapeInstance::Rotation() const { return Quaternion(Turn[3], Turn[0], Turn[1], Turn[2]) * (1 / WholeTurn); }
void ShapeInstance::SetRotation(const Quaternion& rotation) {
    const float parts[]{rotation.x, rotation.y, rotation.z, rotation.w};
    // A part of 0.7071 is stored as 23170. The parts of a unit quaternion stay within -1..1 and so
    // fit into 16 bits.
    for (int i = 0; i < 4; ++i) Turn[i] = static_cast<std::int16_t>(std::lround(parts[i] * WholeTurn));
}

const std::vector<ShapeInstance>& ShapeRenderer::Instances() const {
    // Bones can move without the object doing so, so a model with bones is placed anew once in
    // each frame in which it is asked for.
    const bool follows = _placedInFrame != Clock::Frame() && HasBones();
    const bool isRepainted = !Materials.empty() && _materialChanges != Material::Changes();
    if (TakeMoved() || follows || isRepainted) Place();
    return _instances;
}
const std::vector<GroundMark>& ShapeRenderer::Marks() const {
    // Called for its effect: it brings all the lists up to date, not just the instances.
    Instances();
    return _marks;
}
const ShapeRenderer::Surfaces& ShapeRenderer::Patches() const {
    Instances();
    return _patches;
}
const ShapeRenderer::GroundSurfaces& ShapeRenderer::Ground() const {
    Instances();
    return _ground;
}
const std::vector<engine::Glow>& ShapeRenderer::Glows() const {
    Instances();
    return _glows;
}

void ShapeRenderer::Place() const {
    // Noted before the early returns below, so that an empty model also counts as placed.
    _placedInFrame = Clock::Frame();
    _materialChanges = Material::Changes();
    _instances.clear();
    _marks.clear();
    _glows.clear();
    _patches = {};
    // Shared by all renderers, so no two grounds ever get the same number. It rises with each
    // placing, even if the ground has stayed the same.
    static std::uint64_t s_groundNumber = 0;
    _ground = {{}, ++s_groundNumber};
    if (Model == nullptr) return;
    const Transform& own = GetTransform();
    const Vector3 scale = own.WorldScale(), origin = own.Position();
    // From 0 to just below 97, by the place on the ground alone: x = 200, z = 100 gives 74 + 73 =
    // 147, hence 50.
    const float seed = std::fmod(std::abs(origin.x * 0.37f + origin.z * 0.73f), 97.0f);
    _instances.reserve(Model->Shapes.size());
    for (const Shape& shape : Model->Shapes) _instances.push_back(Place(shape, scale, seed));
    for (const Patch& patch : Model->Patches) Place(patch);
    // A copy, since the model is shared and must keep its local positions.
    for (GroundMark mark : Model->Marks) {
        mark.Position = own.ToWorld(mark.Position);
        mark.HalfSize *= Vector2{scale.x, scale.z};
        _marks.push_back(mark);
    }
    const Material* material = MaterialAt(0);
    // A dull material puts the lamps out, so their halos go too. This has to come after the marks,
    // which stay.
    if (material != nullptr && material->IsDull()) return;
    for (engine::Glow glow : Model->Glows) {
        glow.Position = own.ToWorld(glow.Position);
        _glows.push_back(glow);
    }
}

// Works out one shape's final place, look and colours. The order matters: the slot picks the base
// colour, the material may then change colour, look and amount, and a sign's word finally takes
// over the fields it needs.
ShapeInstance ShapeRenderer::Place(const Shape& shape, Vector3 scale, float seed) const {
    const Transform* at = &GetTransform();
    if (shape.Bone >= 0 && _animator != nullptr) {
        // If the animator has no such bone, the shape stays with the object itself. Even on a
        // bone, its size follows the object's scale, not the bone's.
        if (const Transform* bone = _animator->Bone(static_cast<HumanBone>(shape.Bone))) at = bone;
    }
    const Vector3 position = at->ToWorld(shape.Position), size = shape.Size * scale;
    const Quaternion rotation = at->Rotation() * shape.Rotation;
    const auto slot = static_cast<std::size_t>(shape.Slot);
    // A slot without a colour yet falls back to the shape's Main.
    Color main = slot > 0 && slot <= Colors.size() ? Colors[slot - 1] : shape.Main, second = shape.Second, tint = Tint;
    Surface look = shape.Look;
    float amount = look == Surface::Glow ? shape.Amount * Glow : shape.Amount;
    // Shapes without a slot use the first material, as do those of slot 1.
    if (const Material* material = Materials.empty() ? nullptr : MaterialAt(slot > 0 ? slot - 1 : 0)) {
        for (const char* name : {"_Color", "_HorizonColor"}) {
            const Color* color = material->Colors.Find(name);
            // Both colours multiply if the material has both; the opacity stays that of Tint.
            if (color != nullptr) tint = {tint.R * color->R, tint.G * color->G, tint.B * color->B, tint.A};
        }
        if ((look == Surface::Gloss || look == Surface::Glow) && material->IsDull()) {
            look = Surface::Matte;
            // For Matte the amount means stripes, so the old brightness must not remain.
            amount = 0;
        }
        const Color* shine = material->Colors.Find("_EmissionColor");
        // The strongest channel becomes the brightness and the colour is divided by it, since
        // packed colours end at 1: (2, 1, 0.5) becomes (1, 0.5, 0.25) with amount 2. The threshold
        // also keeps the division away from zero.
        const float strength = shine == nullptr ? 0 : std::max({shine->R, shine->G, shine->B});
        if (strength > 0.01f) {
            main = {shine->R / strength, shine->G / strength, shine->B / strength, 1};
            look = Surface::Glow;
            amount = strength;
        }
    }
    if (shape.Look == Surface::Sign) {
        if (!shape.Word.empty()) {
            // A word needs both numbers: letters 1 to 5 go into Amount, 6 to 10 into Seed. A sign
            // without one keeps its kind of painting and the common seed.
            amount = PackWord(shape.Word, 0);
            seed = PackWord(shape.Word, 5);
        }
        // Packing multiplies by 255 again, so the byte holds the number of letters, 0 for a
        // painting. The tint's opacity would scale that number and is therefore set to 1.
        second.A = static_cast<float>(std::min<std::size_t>(shape.Word.size(), 10)) / 255;
        tint.A = 1;
    }
    const auto half = [](float value) { return static_cast<_Float16>(value); };
    ShapeInstance instance{.Position = {position.x, position.y, position.z},
                           .Amount = amount,
                           .Size = {size.x, size.y, size.z},
                           .Seed = seed,
                           .Taper = {half(shape.Taper.x), half(shape.Taper.y)},
                           .Shear = half(shape.Shear * scale.z),
                           .Bevel = half(shape.Bevel * scale.y),
                           .Turn = {},
                           .Main = PackColor(main, tint),
                           .Second = PackColor(second, tint)};
    // Has to follow the packing of Main, as it overwrites the opacity byte: a Rail with Gloss gets
    // 2 + 8 * 3 = 26.
    instance.SetLook(shape.Form, look);
    instance.SetRotation(rotation);
    return instance;
}

void ShapeRenderer::Place(const Patch& patch) const {
    const bool isGround = patch.Look == Surface::Road || patch.Look == Surface::Grass;
    Surfaces& surfaces = isGround ? _ground : _patches;
    // Several patches share one list of vertices, so their indices are shifted by the number
    // already there: with 4 present, index 0 becomes 4.
    const auto first = static_cast<std::uint32_t>(surfaces.Vertices.size());
    std::vector<Vector3> points, normals(patch.Points.size(), Vector3{0});
    for (Vector3 point : patch.Points) points.push_back(GetTransform().ToWorld(point));
    for (std::size_t i = 0; i + 2 < patch.Triangles.size(); i += 3) {
        const std::uint32_t* t = &patch.Triangles[i];
        // Negated because the corner order makes the cross product point inwards. Its length grows
        // with the triangle's area, so large triangles count for more in the normal of a shared
        // corner.
        const Vector3 out = -glm::cross(points[t[1]] - points[t[0]], points[t[2]] - points[t[0]]);
        for (int k = 0; k < 3; ++k) normals[t[k]] += out;
    }
    const std::uint32_t main = PackColor(patch.Main, Tint);
    for (std::size_t i = 0; i < points.size(); ++i) {
        // A corner without any triangle, or whose normals cancel out, faces upwards; normalising
        // zero would give NaN.
        const Vector3 n = glm::dot(normals[i], normals[i]) > 0 ? glm::normalize(normals[i]) : Vector3{0, 1, 0};
        surfaces.Vertices.push_back({{points[i].x, points[i].y, points[i].z},
                                     {n.x, n.y, n.z},
                                     main,
                                     static_cast<float>(patch.Look),
                                     patch.Amount});
    }
    for (std::uint32_t index : patch.Triangles) surfaces.Triangles.push_back(first + index);
}

Bounds ShapeRenderer::MeasureBounds() const {
    Vector3 origin = GetTransform().Position();
    // Fixed room around the object's position, in place of measuring the shapes anew in every
    // pose.
    if (HasBones()) return {origin - Vector3{1.2f, 0.6f, 1.2f}, origin + Vector3{1.2f, 2.2f, 1.2f}};
    Bounds bounds{origin, origin};
    bool isFirst = true;
    auto add = [&](Vector3 low, Vector3 high) {
        // The first box replaces the starting point, so the object's origin counts only if there
        // is nothing to measure.
        bounds = isFirst ? Bounds{low, high} : Bounds{glm::min(bounds.Min, low), glm::max(bounds.Max, high)};
        isFirst = false;
    };
    for (const ShapeInstance& shape : Instances()) {
        Vector3 half = Vector3{shape.Size[0], shape.Size[1], shape.Size[2]} * 0.5f;
        const Quaternion q = shape.Rotation();
        // Half the extent of the turned box along each world axis. With half sizes (1, 0.5, 0.5),
        // a quarter turn about y gives (0.5, 0.5, 1).
        Vector3 reach = glm::abs(q * Vector3{half.x, 0, 0}) + glm::abs(q * Vector3{0, half.y, 0}) +
                        glm::abs(q * Vector3{0, 0, half.z});
        Vector3 centre{shape.Position[0], shape.Position[1], shape.Position[2]};
        add(centre - reach, centre + reach);
    }
    if (Model != nullptr) {
        for (const Patch& patch : Model->Patches) {
            for (Vector3 point : patch.Points) add(GetTransform().ToWorld(point), GetTransform().ToWorld(point));
        }
    }
    return bounds;
}

}  // namespace engine
