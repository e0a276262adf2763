/*
 * Shows one level of detail of an object, chosen by how much of the picture's height it fills.
 * Each group holds its size and middle from RecalculateBounds; Choose turns them into a share of
 * the main camera's view and Show marks the renderers of all other levels as left out. ChooseAll
 * repeats this for the enabled groups.
 */
#include "engine/render/LodGroup.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(LodGroup::Level, Share, Renderers)
DESCRIBE(LodGroup, _levels)

namespace {

struct Settings {
    float Bias = 1;
    int FirstLevel = 0;
} s_settings;
const ResetHook s_reset{[] { s_settings = {}; }};

std::vector<LodGroup*>& List() {
    static auto& groups = *new std::vector<LodGroup*>;
    return groups;
}

}  // namespace

float LodGroup::Bias() { return s_settings.Bias; }
void LodGroup::SetBias(float bias) { s_settings.Bias = std::max(bias, 0.01f); }
int LodGroup::FirstLevel() { return s_settings.FirstLevel; }
void LodGroup::SetFirstLevel(int level) { s_settings.FirstLevel = std::max(level, 0); }

void LodGroup::OnEnabled() {
    // Must come before Choose, which compares by the size found here.
    RecalculateBounds();
    List().push_back(this);
    Choose();
}
void LodGroup::OnDisabled() {
    std::erase(List(), this);
    for (const Level& level : _levels) {
        for (const Ref<Renderer>& renderer : level.Renderers) {
            if (renderer) renderer->_isLeftOut = false;
        }
    }
}

void LodGroup::SetLevels(std::vector<Level> levels) {
    // Releases the old renderers first; one that is in no new level would otherwise stay left out.
    // The bounds remain as they were until RecalculateBounds.
    for (const Level& level : _levels) {
        for (const Ref<Renderer>& renderer : level.Renderers) {
            if (renderer) renderer->_isLeftOut = false;
        }
    }
    _levels = std::move(levels);
    if (IsActiveAndEnabled()) Choose();
}

void LodGroup::RecalculateBounds() {
    // Starts inside out, so the first renderer's bounds replace both corners; if there is none,
    // Min stays above Max.
    Bounds all{Vector3{1e30f}, Vector3{-1e30f}};
    for (const Level& level : _levels) {
        for (const Ref<Renderer>& renderer : level.Renderers) {
            if (!renderer) continue;
            const Bounds& bounds = renderer->WorldBounds();
            all = {glm::min(all.Min, bounds.Min), glm::max(all.Max, bounds.Max)};
        }
    }
    const bool isEmpty = all.Min.x > all.Max.x;
    const Vector3 size = all.Size();
    _size = isEmpty ? 0 : std::max({size.x, size.y, size.z});
    // Stored in local space, so the middle follows the object as it moves.
    _middle = isEmpty ? Vector3{0} : GetTransform().ToLocal(all.Centre());
}

void LodGroup::ChooseAll() {
    for (LodGroup* group : List()) group->Choose();
}

void LodGroup::Choose() {
    const int count = static_cast<int>(_levels.size());
    // A forced level beyond the end counts as the last one; -1 leaves the choice to the distance.
    // Without levels the result is -1.
    int level = std::clamp(_forced, -1, count - 1);
    if (level < 0) {
        level = std::min(s_settings.FirstLevel, count - 1);
        if (const Camera* camera = Camera::Main(); camera != nullptr && _size > 0) {
            const float distance = glm::distance(camera->GetTransform().Position(), GetTransform().ToWorld(_middle));
            // The height visible at that distance: 60 degrees at 10 m give 11.5 m. An object of 2
            // m has a share of 0.17, so with shares of 0.5 and 0.1 level 1 is chosen.
            const float tall = 2 * std::tan(glm::radians(camera->FieldOfView) / 2) * std::max(distance, 0.01f);
            const float share = _size / tall * s_settings.Bias;
            while (level < count && level >= 0 && share < _levels[static_cast<std::size_t>(level)].Share) ++level;
            // Smaller than the last level's share: the object isn't shown at all.
            if (level == count) level = -1;
        }
    }
    Show(level);
}

void LodGroup::Show(int level) {
    _current = level;
    // A renderer that belongs to several levels is shown in each of them.
    for (const Level& other : _levels) {
        for (const Ref<Renderer>& renderer : other.Renderers) {
            if (renderer) renderer->_isLeftOut = true;
        }
    }
    if (level < 0) return;
    for (const Ref<Renderer>& renderer : _levels[static_cast<std::size_t>(level)].Renderers) {
        if (renderer) renderer->_isLeftOut = false;
    }
}

}  // namespace engine
