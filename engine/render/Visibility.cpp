#include "engine/render/Visibility.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Recycled.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/render/LodGroup.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Frustum::Frustum(const float* m) {
    auto row = [m](int i) { return std::array<float, 4>{m[i], m[4 + i], m[8 + i], m[12 + i]}; };
    auto last = row(3);
    for (int i = 0; i < 6; ++i) {
        auto side = row(i / 2);
        float sign = i % 2 == 0 ? 1.0f : -1.0f;
        Vector3 normal{last[0] + sign * side[0], last[1] + sign * side[1], last[2] + sign * side[2]};
        float length = std::max(glm::length(normal), 1e-9f);
        Planes[static_cast<std::size_t>(i)] = {normal / length, (last[3] + sign * side[3]) / length};
    }
}

int Frustum::Test(const Bounds& bounds) const {
    Vector3 centre = bounds.Centre(), half = bounds.Size() * 0.5f;
    int result = 2;
    for (const Plane& plane : Planes) {
        float distance = glm::dot(plane.Normal, centre) + plane.Distance;
        float reach = glm::dot(glm::abs(plane.Normal), half);
        if (distance < -reach) return 0;
        if (distance < reach) result = 1;
    }
    return result;
}

bool Frustum::Contains(Vector3 centre, float radius) const {
    for (const Plane& plane : Planes) {
        if (glm::dot(plane.Normal, centre) + plane.Distance < -radius) return false;
    }
    return true;
}

std::vector<Renderer*>& Visibility::List() {
    static auto& list = *new std::vector<Renderer*>;
    return list;
}
std::span<Renderer* const> Visibility::All() { return List(); }

void Visibility::Enter(Renderer& renderer) {
    renderer._place = static_cast<int>(List().size());
    List().push_back(&renderer);
}

void Visibility::Leave(Renderer& renderer) {
    if (renderer._place < 0) return;
    List()[static_cast<std::size_t>(std::exchange(renderer._place, -1))] = nullptr;
    if (std::exchange(renderer._isVisible, false)) renderer._onBecameInvisible();
}

void Visibility::Update() {
    LodGroup::ChooseAll();
    auto& list = List();
    std::erase(list, nullptr);
    for (std::size_t i = 0; i < list.size(); ++i) list[i]->_place = static_cast<int>(i);
    ShortList<std::pair<Frustum, std::uint32_t>> views;
    for (const Camera* camera : Camera::All()) {
        auto matrix = camera->ViewProjection();
        views.emplace_back(Frustum(matrix.data()), camera->CullingMask);
    }
    for (std::size_t i = 0; i < list.size(); ++i) {
        Renderer* renderer = list[i];
        if (renderer == nullptr) continue;
        bool seen = false;
        if (renderer->IsShown()) {
            std::uint32_t layer = 1u << renderer->Object().Layer();
            for (const auto& [frustum, mask] : views) {
                if ((mask & layer) != 0 && frustum.Test(renderer->WorldBounds()) != 0) seen = true;
            }
        }
        if (renderer->_isVisible == seen) continue;
        renderer->_isVisible = seen;
        if (seen) {
            renderer->_onBecameVisible();
        } else {
            renderer->_onBecameInvisible();
        }
    }
}

namespace {
const FrameHook s_update{FramePhase::BeforeDrawing, &Visibility::Update};
}

}  // namespace engine
