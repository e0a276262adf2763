#include <algorithm>
#include <memory>

#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Scene.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/IVehicleAvailableService.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
namespace {

/// So that nobody has to run across the whole city: if a mission is over and the next one in its chain is far away,
/// this marks a parked car nearby until the player drives or has walked off.
class RideMarker final : public Implements<INeedInitialize> {
public:
    RideMarker(IMissionChainsService* missions, MissionChainsDatabase* database, IGlobalActivitiesProvider* activities,
               IPlayerProvider* playerProvider, IVehicleAvailableService* availableCars,
               IPointsOfInterestStorage* pointsOfInterest)
        : _missions(*missions),
          _database(*database),
          _activities(*activities),
          _playerProvider(*playerProvider),
          _availableCars(*availableCars),
          _pointsOfInterest(*pointsOfInterest) {}

    void Initialize() override {
        _completed = _missions.OnMissionCompleted().Subscribe(
            {this, [this](const std::string& mission) { MarkAsync(mission).Forget(); }});
    }

private:
    static constexpr float Far = 150, Near = 70;            // m: to the mission, and to the car
    static constexpr float Interval = 0.5f, Patience = 60;  // s
    static constexpr Vector3 AboveRoof{0, 2, 0};

    Task<> MarkAsync(std::string completed) {
        while (_activities.IsMissionRunning().Value()) co_await NextFrame{};
        const MissionPointConfig* next = NextPlace(completed);
        if (next == nullptr) co_return;
        auto place = std::make_shared<PointOfInterestDynamicPositionProvider>(Vector3{0}, AboveRoof);
        MissionPointOfInterest mark(place, IndicatorType::Car, MapIconType::ChaseCar, false, false);
        _pointsOfInterest.Add(&mark);
        Ref<CarVehicleController> car;
        for (float left = Patience; left > 0 && IsOnHisWay(next->Position()); left -= Interval) {
            if (!car || !IsFree(*car) || !IsNear(*car)) car = NearestFreeCar();
            if (car) place->SetPosition(car->Position());
            mark.SetIsVisible(car != nullptr);
            co_await Seconds{Interval};
        }
        _pointsOfInterest.Remove(&mark);
    }

    /// Where the next mission in the same chain starts; nullptr: nowhere.
    const MissionPointConfig* NextPlace(const std::string& completed) const {
        const auto isThat = [&completed](const MissionDatabaseEntry& mission) {
            return mission.MissionConfig->MissionId().Text() == completed;
        };
        for (const MissionChainDatabaseEntry& chain : _database.GetAllChains()) {
            if (std::ranges::none_of(chain.missions, isThat)) continue;
            const MissionPointConfig* place = nullptr;
            MissionPointSetProviderUtility::TryGetLaunchPoint(_database, _missions.TryGetMissionForChain(chain), place);
            return place;
        }
        return nullptr;
    }
    /// True if he is on foot and has a long way to go.
    bool IsOnHisWay(Vector3 next) const {
        const IUnit* player = _playerProvider.Player();
        return player != nullptr && !player->State()->InVehicle() && !_activities.IsMissionRunning().Value() &&
               !_activities.IsChallengeRunning().Value().value_or(false) &&
               SquaredLength(player->Body()->Position() - next) > Far * Far;
    }
    float WayTo(const CarVehicleController& car) const {
        return Distance(car.Position(), _playerProvider.Player()->Body()->Position());
    }
    bool IsNear(const CarVehicleController& car) const { return WayTo(car) < Near; }
    CarVehicleController* NearestFreeCar() const {
        CarVehicleController* nearest = nullptr;
        for (CarVehicleController* car : Scene::FindAll<CarVehicleController>()) {
            if (!IsNear(*car) || !IsFree(*car)) continue;
            if (nearest == nullptr || WayTo(*car) < WayTo(*nearest)) nearest = car;
        }
        return nearest;
    }
    bool IsFree(const CarVehicleController& car) const {
        const bool isHis = car.IsFree() || _availableCars.CheckFreeCar(&car);
        return isHis && !car.VehicleSeatSystem()->HasDriver() && car.IsCorrectRotation();
    }

    IMissionChainsService& _missions;
    MissionChainsDatabase& _database;
    IGlobalActivitiesProvider& _activities;
    IPlayerProvider& _playerProvider;
    IVehicleAvailableService& _availableCars;
    IPointsOfInterestStorage& _pointsOfInterest;
    Subscription _completed;
};

}  // namespace

BINDING(RideMarker) { builder.BindInterfacesTo<RideMarker>(); }

}  // namespace game
