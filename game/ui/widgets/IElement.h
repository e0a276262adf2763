#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// What one element of a carousel shows: each carousel has a kind of its own, or nothing but how many there are.
struct ScrollElementData {
    virtual ~ScrollElementData() = default;
};

/// One element of a carousel.
class IElement : public Component {
public:
    virtual void Init(const ScrollElementData& /*data*/) {}
    virtual void Click() = 0;
    virtual void Select() = 0;
    virtual void UnSelect() = 0;
    virtual void UpdateState() = 0;
    virtual void UpdateDistanceToCenter(float distance) = 0;  // in elements

    DESCRIBED(IElement)
};

/// One that can be pressed: by the button that is its first.
class ScrollElementButtonController : public IElement {
public:
    void Init(const ScrollElementData& data) override;
    DESCRIBED(ScrollElementButtonController)
};

}  // namespace game
