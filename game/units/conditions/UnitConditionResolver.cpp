#include <array>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/conditions/UnitReadyToEnterSquadConditionConfig.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(UnitReadyToEnterSquadConditionConfig)

namespace {

/// A unit can join a squad if it follows nobody, dares to, and is on its feet.
class UnitReadyToEnterSquadCondition final : public Lifetime, public IUnitConditionResolver {
public:
    explicit UnitReadyToEnterSquadCondition(IUnit* unit)
        : _unit(unit),
          _leaderSensor(UnitAgentSensorStorage::Of(unit)->Get<LeaderSensor>()),
          _confidenceSensor(UnitAgentSensorStorage::Of(unit)->Get<ConfidenceSensor>()) {
        static const std::array Attributes{UnitAttributesUtility::InVehicle, UnitAttributesUtility::Dead};
        unit->State()->Attributes()->SubscribeToAnyChange(Attributes, {this, [this](bool, IUnit*) { Update(); }},
                                                          _disposableBag);
        _disposableBag.Add(_leaderSensor->OnChangeLeader().Subscribe({this, [this](IUnit*, IUnit*) { Update(); }}));
        _disposableBag.Add(_confidenceSensor->OnConfidenceChanged().Subscribe({this, [this](bool) { Update(); }}));
        Update();
    }
    IReadOnlyReactiveProperty<bool>& IsConditionPassed() override { return _isConditionPassed; }

private:
    void Update() {
        const IUnitState& state = *_unit->State();
        _isConditionPassed.SetValue(_leaderSensor->Leader() == nullptr && _confidenceSensor->HasConfidence() &&
                                    !state.InVehicle() && !state.IsDead());
    }

    IUnit* _unit;
    LeaderSensor* _leaderSensor;
    ConfidenceSensor* _confidenceSensor;
    ReactiveProperty<bool> _isConditionPassed{false};
    Subscriptions _disposableBag;
};

class UnitConditionResolverFactory final : public Implements<IUnitConditionResolverFactory> {
public:
    std::shared_ptr<IUnitConditionResolver> Build(IUnit* unit, const IUnitConditionResolverConfig& cfg) override {
        if (dynamic_cast<const UnitReadyToEnterSquadConditionConfig*>(&cfg) == nullptr) {
            throw ArgumentOutOfRangeError("cfg");
        }
        return MakeShared<UnitReadyToEnterSquadCondition>(unit);
    }
};

}  // namespace

BINDING(UnitConditionResolverFactory) { builder.BindInterfacesTo<UnitConditionResolverFactory>(); }

}  // namespace game
