#include "game/units/animator/Footsteps.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/audio/GlobalAudioPlayer.h"

namespace game {
namespace {

/// Whether the patch contains the point, seen from above.
bool Covers(const Patch& patch, Vector3 point) {
    const auto isLeft = [&](Vector3 a, Vector3 b) {
        return (b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x) >= 0;
    };
    for (std::size_t i = 0; i + 2 < patch.Triangles.size(); i += 3) {
        const Vector3 a = patch.Points[patch.Triangles[i]], b = patch.Points[patch.Triangles[i + 1]],
                      c = patch.Points[patch.Triangles[i + 2]];
        const bool side = isLeft(a, b);
        if (isLeft(b, c) == side && isLeft(c, a) == side) return true;
    }
    return false;
}

bool IsGrass(const SceneObject& ground, Vector3 foot) {
    return std::ranges::any_of(ground.GetAllInChildren<ShapeRenderer>(), [foot](const ShapeRenderer* shapes) {
        if (shapes->Model == nullptr) return false;
        const Vector3 point = shapes->GetTransform().ToLocal(foot);
        return std::ranges::any_of(shapes->Model->Patches, [point](const Patch& patch) {
            return patch.Look == Surface::Grass && Covers(patch, point);
        });
    });
}

}  // namespace

std::string Footsteps::SoundAt(Vector3 foot) {
    constexpr float Above = 0.4f, Below = 0.4f;  // m
    RayHit hit;
    const int count =
        Physics::Raycast(foot + Vector3{0, Above, 0}, {0, -1, 0}, Above + Below,
                         MaskOf(Layer::Environment, Layer::Car, Layer::Destroyable), {&hit, 1}, Triggers::Ignore);
    if (count == 0) return "StepAsphalt";
    const SceneObject& ground = hit.Hit->Object();
    if (ground.Tag() == "Wood") return "StepWood";
    if (ground.Tag() == "Metal" || ground.Layer() == static_cast<int>(Layer::Car)) return "StepMetal";
    return IsGrass(ground, foot) ? "StepGrass" : "StepAsphalt";
}
void Footsteps::PlayAt(Vector3 foot) { GlobalAudioPlayer::PlaySFXAtPosition(SoundAt(foot), foot); }

}  // namespace game
