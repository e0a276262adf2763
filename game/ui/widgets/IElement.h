#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// One element of a carousel.
class IElement : public Component {
public:
    virtual void Init(int /*index*/) {}
    virtual void Click() = 0;
    virtual void Select() = 0;
    virtual void UnSelect() = 0;
    virtual void UpdateState() = 0;
    virtual void UpdateDistanceToCenter(float distance) = 0;  // in elements

    DESCRIBED(IElement)
};

}  // namespace game
