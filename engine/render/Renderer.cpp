#include "engine/render/Renderer.h"

#include <glm/geometric.hpp>
#include <utility>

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
std::vector<const Material*> Renderer::ReplaceMaterials(std::vector<const Material*> by) {
    Changed();
    return std::exchange(Materials, std::move(by));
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

void Renderer::OnMoved() {
    _isMoved = _isUnmeasured = true;
    Visibility::Moved(*this);
}
void Renderer::Remeasure() const {
    _isMoved = _isUnmeasured = true;
    _reach = -1;
    Visibility::Moved(*this);
}

const Bounds& Renderer::WorldBounds() const {
    if (!std::exchange(_isUnmeasured, false)) return _bounds;
    _bounds = MeasureBounds();
    if (IsRigid()) {
        _middle = GetTransform().ToLocal(_bounds.Centre());
        _reach = glm::length(_bounds.Size()) / 2;
    }
    return _bounds;
}
Bounds Renderer::RoughBounds() const {
    if (!_isUnmeasured || _reach < 0) return WorldBounds();
    const Vector3 centre = GetTransform().ToWorld(_middle);
    return {centre - _reach, centre + _reach};
}

bool Renderer::TakeMoved() const { return std::exchange(_isMoved, false); }

}  // namespace engine
