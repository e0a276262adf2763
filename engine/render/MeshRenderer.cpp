#include "engine/render/MeshRenderer.h"

#include <glm/common.hpp>

#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(MeshRenderer, Materials, CastsShadow)

void MeshRenderer::SetSharedMesh(std::shared_ptr<Mesh> mesh) {
    _mesh = std::move(mesh);
    _ownsMesh = false;
    MeshChanged();
}
Mesh& MeshRenderer::OwnMesh() {
    if (!std::exchange(_ownsMesh, true)) _mesh = _mesh == nullptr ? std::make_shared<Mesh>() : _mesh->Copy();
    return *_mesh;
}
void MeshRenderer::MeshChanged() { Remeasure(); }

Bounds MeshRenderer::MeasureBounds() const {
    Vector3 origin = GetTransform().Position();
    if (_mesh == nullptr || _mesh->Vertices.empty()) return {origin, origin};
    Bounds local = _mesh->LocalBounds();
    Bounds world{Vector3{1e30f}, Vector3{-1e30f}};
    for (int i = 0; i < 8; ++i) {
        Vector3 corner = GetTransform().ToWorld(
            {i & 1 ? local.Max.x : local.Min.x, i & 2 ? local.Max.y : local.Min.y, i & 4 ? local.Max.z : local.Min.z});
        world = {glm::min(world.Min, corner), glm::max(world.Max, corner)};
    }
    return world;
}

}  // namespace engine
