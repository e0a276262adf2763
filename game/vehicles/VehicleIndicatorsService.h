#pragma once
#include <map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "engine/scene/Component.h"
#include "game/vehicles/IVehicleAvailableService.h"

namespace engine {
class Transform;
}

namespace game {

class IVehicleConfiguration;

/// The indicator over a vehicle that the player may not take yet.
class VehicleWorldSpaceIndicator : public Component {
public:
    void SetActive(bool isActive);
    void SetLocalPosition(Vector3 localPosition);
    void SetScale(Vector3 scale);

protected:
    void OnLateUpdate() override;

private:
    bool lockYRotation = false;  // it doesn't turn with the vehicle
    Ref<Transform> effectTransform;

    DESCRIBED(VehicleWorldSpaceIndicator)
};

class VehicleIndicatorsService final : public Implements<IVehicleIndicatorsService> {
public:
    explicit VehicleIndicatorsService(IVehicleConfiguration* configuration) : _configuration(configuration) {}
    void SpawnWorldSpaceIndicator(IVehicle* vehicle, Vector3 scale) override;
    void DestroyWorldSpaceIndicator(IVehicle* vehicle) override;

private:
    VehicleWorldSpaceIndicator* Take(Transform* anchor);

    IVehicleConfiguration* _configuration;
    std::map<IVehicle*, Ref<VehicleWorldSpaceIndicator>> _worldSpaceIndicators;
    std::vector<Ref<VehicleWorldSpaceIndicator>> _indicatorsPool;
};

}  // namespace game
