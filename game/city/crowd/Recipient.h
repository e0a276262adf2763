#pragma once
#include <string>

#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"
#include "game/city/crowd/PlacedPerson.h"

namespace game {

class IVehicle;

/// Waits at the kerb for what the player delivers, catches it and waves.
class Recipient : public PlacedPerson {
protected:
    Routine Act(Ref<IUnit> person) override;
    void OnDestroyed() override;

private:
    const IVehicle* ArrivedCar() const;
    Routine Catch(Vector3 from);

    std::string car;        // the one with the goods
    Ref<SceneObject> load;  // hidden until he gets it
    Ref<IUnit> _person;

    DESCRIBED(Recipient)
};

}  // namespace game
