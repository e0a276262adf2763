/*
 * Adds a map mark to a car once the player's progress lists it as obtained. One routine does the
 * work by polling twice a second: first for ownership, then for a driver, with the mark created in
 * between.
 */
#include "engine/base/Type.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/progress/IVehiclesProgressService.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
namespace {

/// Shows a car that was for sale on the map once the player owns it, wherever he has left it.
class OwnCarMark : public Component {
public:
    // Has to run before OnStart, whose routine uses both pointers.
    void Construct(IPointsOfInterestStorage* pointsOfInterest, IVehiclesProgressService* vehiclesProgress) {
        _pointsOfInterest = pointsOfInterest;
        _vehiclesProgress = vehiclesProgress;
    }

protected:
    void OnStart() override { StartRoutine(Mark()); }
    void OnDestroyed() override {
        // There is no point if the car was never obtained.
        if (_point != nullptr) _pointsOfInterest->Remove(_point.get());
    }

private:
    Routine Mark() {
        const auto& car = *Object().Get<CarVehicleController>();
        while (!_vehiclesProgress->IsCarObtained(car.VehicleId())) co_await Seconds{0.5f};
        _point = std::make_unique<MissionPointOfInterest>(
            std::make_shared<PointOfInterestTransformPositionProvider>(&GetTransform(), Vector3{0}),
            IndicatorType::OffScreen, MapIconType::OwnCar, true, false);
        _pointsOfInterest->Add(_point.get());
        // The wait comes after each pass, so a parked car's mark, hidden when created, appears
        // without a delay.
        for (;; co_await Seconds{0.5f}) {
            const bool isParked = !car.VehicleSeatSystem()->HasDriver();
            // SetIsVisible raises OnUpdate even for an unchanged value, hence the comparison.
            if (_point->IsVisible() != isParked) _point->SetIsVisible(isParked);
        }
    }

    IPointsOfInterestStorage* _pointsOfInterest = nullptr;
    IVehiclesProgressService* _vehiclesProgress = nullptr;
    std::unique_ptr<MissionPointOfInterest> _point;

    DESCRIBED(OwnCarMark)
};
DESCRIBE(OwnCarMark)

}  // namespace
}  // namespace game
