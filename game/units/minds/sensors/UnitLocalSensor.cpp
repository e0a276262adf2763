#include "game/units/minds/sensors/UnitLocalSensor.h"

#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/npc/NpcController.h"

namespace game {

DESCRIBE_DERIVED(UnitAgentSensorStorage, UnitComponent)

const std::vector<BaseUnitLocalSensor*>& UnitAgentSensorStorage::Sensors() {
    if (_sensors.empty()) {
        _sensors = Object().GetAllInChildren<BaseUnitLocalSensor>(true);
        for (const BaseUnitLocalSensor* sensor : _sensors) _kinds.push_back(&typeid(*sensor));
    }
    return _sensors;
}
UnitAgentSensorStorage* UnitAgentSensorStorage::Of(const IUnit* unit) {
    const NpcController* controller = unit == nullptr ? nullptr : unit->NpcController();
    return controller == nullptr ? nullptr : controller->Object().Get<UnitAgentSensorStorage>();
}

NpcLocalBlackboard* BaseUnitLocalSensor::Blackboard() const { return Unit()->NpcController()->LocalBlackboard(); }

void BaseUnitLocalSensor::Init(IAgentMemory* memory, IAgent* agent) {
    Agent = agent;
    Memory = memory;
    OnInitialize();
    _initialized = true;
}

void BaseUnitLocalSensor::UpdateSensor() {
    const float now = Clock::Time();
    if (!_initialized || _nextUpdateTime > now) return;
    OnUpdateSensor(now - _lastUpdateTime);
    _nextUpdateTime = now + UpdateDelay();
    _lastUpdateTime = now;
}

void BaseUnitLocalSensor::Reset() { _nextUpdateTime = _lastUpdateTime = Clock::Time(); }

void BaseUnitLocalSensor::TrySetBool(WorldKey key, bool value, bool& current) {
    if (value == current) return;
    current = value;
    Set(key, value);
}
void BaseUnitLocalSensor::TrySetInt(WorldKey key, int value, int& current) {
    if (value == current) return;
    current = value;
    Set(key, value);
}
bool BaseUnitLocalSensor::TrySetFloat(WorldKey key, float value, float& current, float tolerance) {
    if (std::abs(current - value) < tolerance) return false;
    current = value;
    Set(key, value);
    return true;
}
bool BaseUnitLocalSensor::TrySetVector3(WorldKey key, Vector3 value, Vector3& current, float sqrTolerance) {
    const Vector3 way = current - value;
    if (way.x * way.x + way.y * way.y + way.z * way.z < sqrTolerance) return false;
    current = value;
    Set(key, value);
    return true;
}

}  // namespace game
