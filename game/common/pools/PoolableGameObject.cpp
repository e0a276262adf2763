/*
 * Computes the joint bounds of a pooled object's renderers and switches the object on and off.
 * With a custom LOD observer on the object, activation only updates that observer, while
 * deactivation disables it and then the object.
 */
#include "game/common/pools/PoolableGameObject.h"

#include <glm/common.hpp>

#include "engine/render/Renderer.h"
#include "game/common/scene/IStaticCustomLodObserver.h"

namespace game {

Bounds AbstractPoolableGameObject::GetBounds() const {
    // This box of zero size is the result if no renderer is left.
    Bounds bounds{GetTransform().Position(), GetTransform().Position()};
    bool isFirst = true;
    for (const Ref<Renderer>& renderer : _renderers) {
        if (!renderer) continue;
        const Bounds& part = renderer->WorldBounds();
        // The first part replaces the starting box, which would otherwise stretch the result to
        // the object's position. Parts from 1 to 2 and 4 to 5 give 1 to 5, even with the object at
        // 0.
        bounds = isFirst ? part : Bounds{glm::min(bounds.Min, part.Min), glm::max(bounds.Max, part.Max)};
        isFirst = false;
    }
    return bounds;
}

void PoolableGameObject::Activate() {
    if (auto* observer = Object().Get<IStaticCustomLodObserver>()) {
        observer->UpdatePositionAndCell();
    } else {
        Object().SetActive(true);
    }
}

void PoolableGameObject::Deactivate() {
    if (auto* observer = Object().Get<IStaticCustomLodObserver>()) observer->DisableLodObserver();
    AbstractPoolableGameObject::Deactivate();
}

DESCRIBE(AbstractPoolableGameObject, _renderers)
DESCRIBE_DERIVED(PoolableGameObject, AbstractPoolableGameObject)

}  // namespace game
