#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/performance/DeviceTrackingData.h"
#include "game/performance/PerformanceTracker.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {
namespace {

/// Reports regularly how smoothly the game runs, and on which device.
class PerformanceReporterController final : public Implements<INeedInitialize> {
public:
    PerformanceReporterController(IPerformanceService* performanceService,
                                  IPerformanceTrackingMonitor* performanceTrackingMonitor,
                                  IGameSettingsConfiguration* gameSettingsConfiguration,
                                  IPlayerProvider* playerProvider)
        : _performanceService(performanceService),
          _performanceTrackingMonitor(performanceTrackingMonitor),
          _gameSettingsConfiguration(gameSettingsConfiguration),
          _playerProvider(playerProvider) {}

    void Initialize() override { TrackAndReportPerformanceAsync().Forget(); }

private:
    Task<> TrackAndReportPerformanceAsync() {
        DeviceTrackingData device;
        device.SystemMemorySize = static_cast<float>(Device::InMegabytes(Device::Memory()));
        device.Cpus = Device::Processors();
        device.CpuFrequency = static_cast<float>(std::max(Device::ProcessorMegahertz(), 0));
        device.VRam = device.SystemMemorySize / 4;  // an estimate, assuming shared memory: systems don't report it
        device.Width = Screen::Width();
        co_await _playerProvider->GetPlayerAsync({});
        const Drawing::Abilities drawing = Drawing::GetAbilities();
        device.ShaderLevel = drawing.ShaderLevel;
        device.MaxComputeBufferInputsVertex = drawing.BuffersForCorners;
        device.MaxComputeBufferInputsFragment = drawing.BuffersForDots;
        device.MaxComputeBufferInputsGeometry = drawing.BuffersForShapes;
        device.MaxComputeBufferInputsCompute = drawing.BuffersForWork;
        device.MaxComputeWorkGroupSize = drawing.WorkGroup;
        device.MaxComputeWorkGroupSizeZ = drawing.WorkGroupDepth;
        device.ConstantBufferOffsetAlignment = drawing.BlockAlignment;
        for (;;) {
            _performanceTrackingMonitor->StartTracking(PerformanceTrackingMonitor::GameTracker, 30, 26);
            co_await Seconds{_gameSettingsConfiguration->PerformanceTrackingRestartPeriod()};
            const PerformanceTrackingData data =
                _performanceTrackingMonitor->StopTracking(PerformanceTrackingMonitor::GameTracker);
            if (!_playerProvider->IsPlayerExist()) continue;  // while the player is between two heroes
            IUnit& player = *_playerProvider->Player();
            const IVehicle* vehicle = player.State()->CurrentVehicle();
            const Vector3 position = player.Body()->Position();
            const float time = Clock::Time();
            const float speed = Length(position - _previousPosition) * 3.6f / std::max(time - _previousTime, 0.001f);
            Analytics::ReportPerformanceTrackingData(data, device, _performanceService->CurrentQualityLevel(),
                                                     vehicle == nullptr ? "" : vehicle->VehicleName(), speed);
            _previousTime = time;
            _previousPosition = position;
        }
    }

    IPerformanceService* _performanceService;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
    IGameSettingsConfiguration* _gameSettingsConfiguration;
    IPlayerProvider* _playerProvider;
    Vector3 _previousPosition{0};
    float _previousTime = 0;
};

}  // namespace

BINDING(PerformanceReporterController) { builder.BindInterfacesTo<PerformanceReporterController>(); }

}  // namespace game
