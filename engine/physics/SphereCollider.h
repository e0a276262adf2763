#pragma once
#include "engine/physics/Collider.h"

namespace engine {

class SphereCollider : public Collider {
public:
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 centre);
    float Radius() const { return _radius; }
    void SetRadius(float radius);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;

private:
    Vector3 _centre{0};
    float _radius = 0.5f;

    DESCRIBED(SphereCollider)
};

}  // namespace engine
