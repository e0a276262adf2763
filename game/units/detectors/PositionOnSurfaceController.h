#pragma once
#include "engine/base/Vector.h"
#include "game/units/UnitComponent.h"

namespace game {

/// Takes a unit along with the moving thing that it stands on. It follows its way, not its turns.
class PositionOnSurfaceController : public UnitComponent {
public:
    void OnMoved();  // after each step of the unit's own movement

    float maxMoveSpeed = 2;  // m/s

private:
    bool CanMoveUnit() const;
    void TryCacheSurface(Transform& surface);
    Vector3 GetSurfaceOffset();
    void TryMoveUnit(Vector3 offset);

    int cachedSurfaceId = 0;  // 0: none
    Ref<Transform> cachedSurface;
    Vector3 previousSurfacePosition{0};
    Vector3 cachedDistance{0};  // still owed

    DESCRIBED(PositionOnSurfaceController)
};

}  // namespace game
