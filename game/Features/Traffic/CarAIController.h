#pragma once
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "game/Features/CustomLod/ISimplifyCalculationHandler.h"
#include "game/Features/Traffic/CarState.h"
#include "game/Features/Traffic/ICarAI.h"
#include "game/Utility/StateMachine/StateMachine.h"

namespace game {

class CarVehicleController;
class ICarAIConfigurations;
class ICarVehicleManager;
class IRoadsSystemService;
class VehicleDestroyableObject;

/// Drives the car on whose root it is. Its owner gives it the steps.
class CarAIController : public Component, public ICarAI, public ISimplifyCalculationHandler {
public:
    static constexpr bool Injected = false;  // the factory hands the services over
    void Construct(IRoadsSystemService* roadsSystemService, ICarVehicleManager* carVehicleManager,
                   ICarAIConfigurations* carAIConfigurations);

    Event<>& OnHandleDestroy() override { return _onHandleDestroy; }
    Event<>& OnHealthChanged() override;
    const std::string& Id() const override;
    CarType Type() const override { return _configuration == nullptr ? CarType::Base : _configuration->type; }
    const CarConfiguration* Configuration() const override { return _configuration; }
    CarState& State() override { return _state; }
    bool IsExist() const override { return !_isDestroyed; }
    void Construct(const CarConfiguration& configuration) override;
    void Initialize(float startSpeed) override { Initialize(RoadContext{}, startSpeed); }
    void Initialize(const RoadContext& road, float startSpeed) override;
    void Destroy() override;
    void UpdateAI() override;
    void UpdatePhysics() override;
    void SetActive(bool isActive) override;
    void Reset() override;
    void ResetHealth() override;
    void InteractDestroyableObject() override;
    void LeaveAllUnitsFromVehicle() override;
    void SetSimplificationLevel(int level) override { _state.SimplificationLevel = level; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void OnBlownUp();

    Ref<Transform> _raycastAnchor;
    CarVehicleController* _carVehicleController = nullptr;
    VehicleDestroyableObject* _vehicleDestroyableObject = nullptr;

    const CarConfiguration* _configuration = nullptr;
    CarState _state;
    std::vector<std::unique_ptr<IBaseState>> _states;
    std::unique_ptr<StateMachine> _behaviourStateMachine;
    IBaseState* _emptyState = nullptr;
    IBaseState* _initializeState = nullptr;
    IRoadsSystemService* _roadsSystemService = nullptr;
    ICarVehicleManager* _carVehicleManager = nullptr;
    ICarAIConfigurations* _carAIConfigurations = nullptr;
    float _lastUpdateTime = 0;
    bool _isDestroyed = false;
    Event<> _onHandleDestroy;

    DESCRIBED(CarAIController)
};

}  // namespace game
