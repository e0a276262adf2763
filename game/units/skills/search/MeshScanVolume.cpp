#include "game/units/skills/search/MeshScanVolume.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Transform.h"
#include "game/units/skills/search/MeshScanVolumeConfig.h"

namespace game {
namespace {

constexpr float TurnRadians = 6.2831853f;

Vector3 RingPoint(Vector2 radii, float angle) { return {radii.x * std::sin(angle), radii.y * std::cos(angle), 0}; }
Vector3 NormalOf(Vector3 a, Vector3 b, Vector3 c) { return Normalized(Cross(b - a, c - a)); }

/// Tilted like the side, but pointing away from the ellipse as on a smooth cone.
Vector3 RingNormal(Vector3 side, Vector3 point, Vector2 radii) {
    const Vector3 outwards = Normalized(Vector3{point.x * radii.y / radii.x, point.y * radii.x / radii.y, 0});
    return Normalized(FromToRotation(Vector3{side.x, side.y, 0}, outwards) * side);
}

}  // namespace

Mesh MeshScanVolumeExtensions::GetSearchVolumeMesh(const MeshScanVolumeConfig& config) {
    const auto n = static_cast<std::uint32_t>(config.ellipseSegments);
    const Vector3 near{0, 0, config.availableDistance.x}, far{0, 0, config.availableDistance.y};
    Mesh mesh;
    mesh.Vertices = {near, far};
    for (const auto& [centre, radii] : {std::pair{near, config.closeEllipse}, std::pair{far, config.farEllipse}}) {
        for (std::uint32_t i = 0; i < n; ++i) {
            mesh.Vertices.push_back(centre +
                                    RingPoint(radii, TurnRadians / static_cast<float>(n) * static_cast<float>(i)));
        }
    }
    auto next = [n](std::uint32_t i) { return (i + 1) % n; };
    auto add = [&mesh](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        mesh.Triangles.insert(mesh.Triangles.end(), {a, b, c});
    };
    for (std::uint32_t i = 0; i < n; ++i) add(0, i + 2, next(i) + 2);
    for (std::uint32_t i = 0; i < n; ++i) add(1, i + n + 2, next(i) + n + 2);

    mesh.Normals.assign(mesh.Vertices.size(), Vector3{0, 0, 1});
    mesh.Normals[0] = {0, 0, -1};
    const std::vector<Vector3>& v = mesh.Vertices;
    for (std::uint32_t i = 0; i < n; ++i) {
        const std::uint32_t a = i + 2, b = next(i) + 2, c = i + n + 2, d = next(i) + n + 2;
        add(a, b, c);
        add(c, d, b);
        mesh.Normals[a] = RingNormal(-NormalOf(v[a], v[b], v[c]), v[a], config.closeEllipse);
        mesh.Normals[c] = RingNormal(NormalOf(v[c], v[d], v[b]), v[c], config.farEllipse);
    }
    return mesh;
}

void MeshScanVolumeExtensions::RotateMeshVertex(Mesh& mesh, Quaternion rotation, Vector3 position) {
    for (Vector3& vertex : mesh.Vertices) vertex = position + rotation * vertex;
    for (Vector3& normal : mesh.Normals) normal = rotation * normal;
}

bool MeshScanVolumeExtensions::IsPointInVolume(const Mesh& mesh, Vector3 point) {
    if (!mesh.LocalBounds().Contains(point)) return false;
    for (std::size_t i = 0; i < mesh.Vertices.size(); ++i) {
        if (Dot(mesh.Normals[i], Normalized(mesh.Vertices[i] - point)) <= 0) return false;
    }
    return true;
}

Vector3 MeshScanVolumeExtensions::DetDirection(const Transform& transform, SearchDirection direction) {
    switch (direction) {
        case SearchDirection::Backward:
            return -transform.Forward();
        case SearchDirection::Left:
            return -transform.Right();
        case SearchDirection::Right:
            return transform.Right();
        default:
            return transform.Forward();
    }
}

}  // namespace game
