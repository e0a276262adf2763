#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "game/Features/Shelters/AbstractShelterAreaActivator.h"

namespace game {

class DestroyableProps;

class AlwaysActiveShelterActivator : public AbstractShelterAreaActivator {
public:
    bool IsActive() const override { return true; }

    DESCRIBED(AlwaysActiveShelterActivator)
};

/// Cover until the prop that gives it is destroyed.
class DestroyablePropsShelterActivator : public AbstractShelterAreaActivator {
public:
    bool IsActive() const override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnChangeDestroyedState(bool isDestroyed) { OnSetActiveState()(!isDestroyed); }

    Ref<game::DestroyableProps> DestroyableProps;  // left out: the one beside it

    DESCRIBED(DestroyablePropsShelterActivator)
};

}  // namespace game
