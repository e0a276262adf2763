#pragma once
#include <memory>

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Shows a mesh that may change: baked cars, loose parts, shields.
class MeshRenderer : public Renderer {
public:
    bool CastsShadow = true;

    const std::shared_ptr<Mesh>& SharedMesh() const { return _mesh; }
    void SetSharedMesh(std::shared_ptr<Mesh> mesh);
    Mesh& OwnMesh();  // its own copy, made on first use; call MeshChanged after writing
    void MeshChanged();

    const MeshRenderer* AsMesh() const override { return this; }

protected:
    Bounds MeasureBounds() const override;
    bool IsRigid() const override { return true; }

private:
    std::shared_ptr<Mesh> _mesh;
    bool _ownsMesh = false;

    DESCRIBED(MeshRenderer)
};

}  // namespace engine
