#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// The contents of a carousel's element: each carousel defines its own kind, or none if only the number matters.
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

/// A carousel element that can be pressed, through its first button.
class ScrollElementButtonController : public IElement {
public:
    void Init(const ScrollElementData& data) override;
    DESCRIBED(ScrollElementButtonController)
};

}  // namespace game
