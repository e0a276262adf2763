#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Copies bodies, colliders and joints between two skeletons with the same structure.
class RigidbodyCopier : public Component {
public:
    void SetRoots(Transform* current, Transform* copied) {
        _currentRoot = current;
        _coppierRoot = copied;
    }
    void Copy();

private:
    Ref<Transform> _currentRoot;
    Ref<Transform> _coppierRoot;  // the skeleton they are copied from
    DESCRIBED(RigidbodyCopier)
};

}  // namespace game
