#pragma once

namespace game {

class IUnit;

/// A component of a skin that acts for whoever wears it: ragdoll, hitboxes. Told by the skin's animator.
class IUnitSkinPart {
public:
    virtual ~IUnitSkinPart() = default;
    virtual void SetOwner(IUnit* unit) = 0;  // nullptr: nobody wears it
};

}  // namespace game
