#pragma once
#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Shows a mesh that may change: baked cars, loose parts, shields.
class MeshRenderer : public Renderer {
public:
    std::vector<const Material*> Materials;  // one for each part of the mesh; missing ones are plain
    bool CastsShadow = true;

    const std::shared_ptr<Mesh>& SharedMesh() const { return _mesh; }
    void SetSharedMesh(std::shared_ptr<Mesh> mesh);
    Mesh& OwnMesh();  // a copy of its own, made on first use; call MeshChanged after writing
    void MeshChanged();
    const Material* MaterialAt(std::size_t slot) const;
    void SetMaterial(std::size_t slot, const Material* material);
    Material& OwnMaterial(std::size_t slot);  // a copy of its own, made on first use

    const MeshRenderer* AsMesh() const override { return this; }

protected:
    Bounds MeasureBounds() const override;

private:
    std::shared_ptr<Mesh> _mesh;
    bool _ownsMesh = false;
    std::vector<std::shared_ptr<Material>> _own;

    DESCRIBED(MeshRenderer)
};

}  // namespace engine
