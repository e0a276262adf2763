#include "game/camera/CameraVehicleSettings.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/vehicles/VehicleSettings.h"

namespace game {
namespace {

class VehicleConfiguration final : public Implements<IVehicleConfiguration, INeedInitialize> {
public:
    explicit VehicleConfiguration(IConfigProviderService* configProviderService)
        : _settings(*configProviderService->Get<VehicleSettings>()) {}
    void Initialize() override {
        CameraVehicleSettings::VelocityMinFOV = _settings.VelocityMinFOV;
        CameraVehicleSettings::VelocityMaxFOV = _settings.VelocityMaxFOV;
        CameraVehicleSettings::VelocityMaxSpeedFOV = _settings.VelocityMaxSpeedFOV;
        CameraVehicleSettings::VelocityMaxSpeed = _settings.VelocityMaxSpeed;
    }
    const SceneObject* VehicleWorldSpaceIndicatorPrefab() const override {
        return _settings.VehicleWorldSpaceIndicatorPrefab;
    }
    float IndicatorOffset() const override { return _settings.IndicatorOffset; }

private:
    const VehicleSettings& _settings;
};

}  // namespace

BINDING(VehicleConfiguration) { builder.BindInterfacesTo<VehicleConfiguration>(); }

}  // namespace game
