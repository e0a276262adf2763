#pragma once
#include "engine/base/Vector.h"
#include "game/units/UnitComponent.h"

namespace game {

/// Carries a unit along on the moving thing it stands on. It follows the thing's movement, but not its turning.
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
    Vector3 cachedDistance{0};  // movement still to be made up for

    DESCRIBED(PositionOnSurfaceController)
};

}  // namespace game
