#pragma once
#include <type_traits>
#include <typeinfo>

#include "game/planner/IAgent.h"
#include "game/planner/ISensor.h"
#include "game/units/UnitComponent.h"
#include "game/units/minds/WorldStateUtility.h"

namespace game {

class NpcLocalBlackboard;

/// A sense of an NPC. It writes its findings into the agent's memory, usually only the changes.
class BaseUnitLocalSensor : public UnitComponent, public ILocalSensor {
public:
    void Init(IAgentMemory* memory, IAgent* agent) final;
    void UpdateSensor() final;
    void Reset() override;  // checks again at once

protected:
    using Keys = WorldStateUtility;

    virtual float UpdateDelay() const { return 0; }  // s
    virtual void OnUpdateSensor(float /*deltaTime*/) {}
    virtual void OnInitialize() {}

    NpcLocalBlackboard* Blackboard() const;
    template <class T> T* Sense() const;  // another sense of the same NPC; nullptr: it has none
    WorldState& Known() const { return Memory->GetWorldState(); }
    void Set(WorldKey key, const WorldValue& value) { Known().Set(key, value); }
    /// These only write if the value differs from `current`, which holds what this sensor last wrote.
    void TrySetBool(WorldKey key, bool value, bool& current);
    void TrySetInt(WorldKey key, int value, int& current);
    bool TrySetFloat(WorldKey key, float value, float& current, float tolerance);
    bool TrySetVector3(WorldKey key, Vector3 value, Vector3& current, float sqrTolerance);

    IAgent* Agent = nullptr;
    IAgentMemory* Memory = nullptr;

private:
    bool _initialized = false;
    float _nextUpdateTime = 0;  // game time
    float _lastUpdateTime = 0;  // game time
};

/// An NPC's senses, all below its object.
class UnitAgentSensorStorage : public UnitComponent {
public:
    const std::vector<BaseUnitLocalSensor*>& Sensors();
    template <class T> T* Get() {
        if constexpr (std::is_base_of_v<BaseUnitLocalSensor, T>) {  // usually it has exactly this type
            const auto& sensors = Sensors();
            for (std::size_t i = 0; i < sensors.size(); ++i) {
                if (_kinds[i] == &typeid(T)) return static_cast<T*>(sensors[i]);
            }
        }
        for (BaseUnitLocalSensor* sensor : Sensors()) {
            if (auto* found = dynamic_cast<T*>(sensor)) return found;
        }
        return nullptr;
    }
    static UnitAgentSensorStorage* Of(const IUnit* unit);  // nullptr if it has none

private:
    std::vector<BaseUnitLocalSensor*> _sensors;
    std::vector<const std::type_info*> _kinds;  // of the sensors

    DESCRIBED(UnitAgentSensorStorage)
};

template <class T> T* BaseUnitLocalSensor::Sense() const {
    UnitAgentSensorStorage* storage = UnitAgentSensorStorage::Of(Unit());
    return storage == nullptr ? nullptr : storage->Get<T>();
}

}  // namespace game
