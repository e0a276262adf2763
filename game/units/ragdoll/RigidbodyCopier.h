#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Gives one skeleton the bodies, colliders and joints of another one that is built alike.
class RigidbodyCopier : public Component {
public:
    void SetRoots(Transform* current, Transform* copied) {
        _currentRoot = current;
        _coppierRoot = copied;
    }
    void Copy();

private:
    Ref<Transform> _currentRoot;
    Ref<Transform> _coppierRoot;  // from which they come
    DESCRIBED(RigidbodyCopier)
};

}  // namespace game
