/*
 * Lets callers create, watch and give back a fixed pickup without knowing its concrete kind.
 */
#pragma once
#include "engine/base/Event.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IWorldLootContent;

class ICollectableStatic {
public:
    virtual ~ICollectableStatic() = default;
    virtual Event<ICollectableStatic*>& OnCollected() = 0;
};
class IStaticCollectableFactory {
public:
    virtual ~IStaticCollectableFactory() = default;
    // May return nullptr, when there is no pool to take the pickup from.
    virtual ICollectableStatic* Create(const IWorldLootContent& content, Transform* target) = 0;  // creates a free one
    virtual void Destroy(ICollectableStatic* collectable) = 0;
};

}  // namespace game
