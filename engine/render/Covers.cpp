#include "engine/render/Covers.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/render/ShapeRenderer.h"

namespace engine {

void Covers::Start(Vector3 eye) {
    _eye = eye;
    _covers.clear();
}

void Covers::Add(const ShapeInstance& box) {
    constexpr std::size_t Most = 12;  // more would cost more time than they save
    constexpr float Smallest = 0.06f;
    constexpr float Nearest = 1;  // m: any closer, the camera may look through it
    if (box.Taper[0] != 1 || box.Taper[1] != 1 || box.Shear != 0) return;
    const Vector3 half = Vector3{box.Size[0], box.Size[1], box.Size[2]} * 0.5f - static_cast<float>(box.Bevel);
    const Vector3 centre{box.Position[0], box.Position[1], box.Position[2]}, toEye = _eye - centre;
    Cover cover;
    cover.Size = std::sqrt(half.y * std::max(half.x, half.z)) / std::max(glm::length(toEye), Nearest);
    if (std::min({half.x, half.y, half.z}) <= 0 || cover.Size < Smallest) return;

    const auto add = [&cover](Vector3 inwards, Vector3 at) {
        cover.Planes[static_cast<std::size_t>(cover.Count++)] = {inwards, -glm::dot(inwards, at)};
    };
    const Quaternion turn = box.Rotation();
    const std::array<Vector3, 3> axes{turn * Vector3{1, 0, 0}, turn * Vector3{0, 1, 0}, turn * Vector3{0, 0, 1}};
    Vector3 seen{0};  // for each axis, the side that the eye sees: 1 or -1; 0: neither
    for (int i = 0; i < 3; ++i) {
        const Vector3& axis = axes[static_cast<std::size_t>(i)];
        const float off = glm::dot(toEye, axis);
        if (std::abs(off) <= half[i]) continue;
        if (std::abs(off) < half[i] + Nearest) return;
        seen[i] = off > 0 ? 1.0f : -1.0f;
        add(-seen[i] * axis, centre + seen[i] * half[i] * axis);
    }
    if (cover.Count == 0) return;  // the eye is inside
    for (int i = 0; i < 3; ++i) {
        const int a = (i + 1) % 3, b = (i + 2) % 3;
        for (const float sideA : {-1.0f, 1.0f}) {
            for (const float sideB : {-1.0f, 1.0f}) {
                if ((seen[a] == sideA) == (seen[b] == sideB)) continue;  // not an outline
                const Vector3 edge = centre + sideA * half[a] * axes[static_cast<std::size_t>(a)] +
                                     sideB * half[b] * axes[static_cast<std::size_t>(b)];
                const Vector3 past = glm::normalize(glm::cross(axes[static_cast<std::size_t>(i)], edge - _eye));
                add(glm::dot(past, toEye) < 0 ? past : -past, _eye);
            }
        }
    }
    if (_covers.size() < Most) {
        _covers.push_back(cover);
        return;
    }
    Cover& smallest = *std::ranges::min_element(_covers, {}, &Cover::Size);
    if (smallest.Size < cover.Size) smallest = cover;
}

bool Covers::Hide(Vector3 centre, Vector3 half, float radius) const {
    return std::ranges::any_of(_covers, [&](const Cover& cover) {
        return std::all_of(cover.Planes.begin(), cover.Planes.begin() + cover.Count, [&](const Frustum::Plane& plane) {
            return glm::dot(plane.Normal, centre) + plane.Distance > glm::dot(glm::abs(plane.Normal), half) + radius;
        });
    });
}

}  // namespace engine
