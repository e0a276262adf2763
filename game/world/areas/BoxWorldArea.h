#pragma once
#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/Ids.h"
#include "game/world/areas/IWorldArea.h"

namespace engine {
class BoxCollider;
}

namespace game {

/// A part of the city with the size of its collider, which never moves.
class BoxWorldArea : public Component, public IWorldArea {
public:
    const WorldAreaId& Id() const override { return _id; }
    bool Contains(Vector3 position) const override { return _bounds.Contains(position); }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    WorldAreaId _id;
    BoxCollider* _volumeCollider = nullptr;
    Bounds _bounds;

    DESCRIBED(BoxWorldArea)
};

}  // namespace game
