#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IDynamicObjectsService;
class NpcDynamicObjectGroup;
class SignalBus;
struct VehicleTheftSignal;

/// A driver pulled out of his car continues on foot as part of the crowd.
class CityCrowdController final : public Implements<INeedInitialize> {
public:
    CityCrowdController(SignalBus* signalBus, IDynamicObjectsService* dynamicObjectsService)
        : _signalBus(signalBus), _dynamicObjectsService(dynamicObjectsService) {}
    void Initialize() override;

private:
    void OnVehicleTheft(const VehicleTheftSignal& signal);

    SignalBus* _signalBus;
    Subscription _thefts;
    IDynamicObjectsService* _dynamicObjectsService;
    NpcDynamicObjectGroup* _npcGroup = nullptr;
};

}  // namespace game
