#pragma once
#include <deque>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class DetachableObject;
class IUnit;
class IVehicleSeatPlace;

/// Whoever gets in or out opens the door beside him, which shuts again. He is in his seat at once, but is seen getting
/// into it.
class CarDoors : public Component {
protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    struct Seat {
        IVehicleSeatPlace* Place;
        Ref<IUnit> Passenger;
        Vector3 From{0}, Way{0};  // where he stood and which door he takes, in the car's space
        float Since = -1;         // game time when he began to get in; negative: he doesn't
    };
    struct Swing {
        Ref<DetachableObject> Door;
        float Since;  // game time
    };
    void OnSeat(Seat& seat, bool isOccupied);
    Vector3 GetsIn(Seat& seat);
    void OpenNearest(Vector3 place);

    std::deque<Seat> _seats;
    std::vector<Swing> _swings;
    Subscriptions _seatChanges;

    DESCRIBED(CarDoors)
};

}  // namespace game
