#include "engine/render/Renderer.h"

#include "engine/render/Visibility.h"
#include "engine/scene/Transform.h"

namespace engine {

void Renderer::OnCreated() { GetTransform().Watch(*this); }
void Renderer::OnEnabled() {
    OnMoved();
    Visibility::Enter(*this);
}
void Renderer::OnDisabled() { Visibility::Leave(*this); }
void Renderer::OnDestroyed() { GetTransform().Unwatch(*this); }

const Material* Renderer::MaterialAt(std::size_t slot) const {
    return slot < Materials.size() ? Materials[slot] : nullptr;
}
void Renderer::SetMaterial(std::size_t slot, const Material* material) {
    if (Materials.size() <= slot) Materials.resize(slot + 1);
    Materials[slot] = material;
    if (slot < _own.size()) _own[slot] = nullptr;
    Changed();
}
Material& Renderer::OwnMaterial(std::size_t slot) {
    if (_own.size() <= slot) _own.resize(slot + 1);
    if (_own[slot] == nullptr) {
        const Material* shared = MaterialAt(slot);
        auto own = shared == nullptr ? std::make_shared<Material>() : shared->Copy();
        SetMaterial(slot, own.get());
        _own[slot] = std::move(own);
    }
    return *_own[slot];
}

const Bounds& Renderer::WorldBounds() const {
    if (std::exchange(_isUnmeasured, false)) _bounds = MeasureBounds();
    return _bounds;
}

bool Renderer::TakeMoved() const { return std::exchange(_isMoved, false); }

}  // namespace engine
