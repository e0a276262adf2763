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

const Bounds& Renderer::WorldBounds() const {
    if (std::exchange(_isUnmeasured, false)) _bounds = MeasureBounds();
    return _bounds;
}

bool Renderer::TakeMoved() const { return std::exchange(_isMoved, false); }

}  // namespace engine
