#pragma once

namespace game {

class IUnit;

/// A component of a skin that acts for its wearer: a ragdoll, hitboxes. The skin's animator sets the owner.
class IUnitSkinPart {
public:
    virtual ~IUnitSkinPart() = default;
    virtual void SetOwner(IUnit* unit) = 0;  // nullptr: nobody wears it
};

}  // namespace game
