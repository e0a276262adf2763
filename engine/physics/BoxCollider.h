#pragma once
#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider : public Collider {
public:
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 centre);
    Vector3 Size() const { return _size; }
    void SetSize(Vector3 size);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;

private:
    Vector3 _centre{0};
    Vector3 _size{1};

    DESCRIBED(BoxCollider)
};

}  // namespace engine
