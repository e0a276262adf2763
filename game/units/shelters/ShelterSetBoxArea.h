#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/shelters/IShelterProvider.h"

namespace game {

class AbstractShelterAreaActivator;
class ShelterController;

/// The shelters around one thing, switched together: always on, or as decided by its activator.
class ShelterSetBoxArea : public Component, public IShelterSetArea {
public:
    Ref<AbstractShelterAreaActivator> ShelterAreaActivator;
    std::vector<Ref<ShelterController>> Shelters;  // none: all below this object

    std::vector<IShelter*> ShelterSet() const override;
    Vector3 Position() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetActiveShelters(bool state);

    Subscription _activation;

    DESCRIBED(ShelterSetBoxArea)
};

}  // namespace game
