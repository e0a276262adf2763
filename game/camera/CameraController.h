#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace engine {
class RigCamera;
}

namespace game {
using namespace engine;

class ICameraManager;
class IPlayerTransformFollower;
class SignalBus;
struct MissionRestartSignal;
struct PrepareCameraSignal;

/// Points the camera at a new player. After a restart it jumps there.
class CameraController final : public Implements<INeedInitialize, IDisposable> {
public:
    CameraController(SignalBus* signalBus, ICameraManager* cameraManager,
                     IPlayerTransformFollower* playerTransformFollower)
        : _signalBus(signalBus), _cameraManager(cameraManager), _playerTransformFollower(playerTransformFollower) {}
    void Initialize() override;
    void Dispose() override;

private:
    void OnPrepareCamera(const PrepareCameraSignal& signal);
    void OnMissionRestart(const MissionRestartSignal& signal);
    void OnCameraActivate(RigCamera* incoming, RigCamera* outgoing);

    SignalBus* _signalBus;
    ICameraManager* _cameraManager;
    IPlayerTransformFollower* _playerTransformFollower;
    bool _isRestartingLevel = false;
    Subscriptions _subscriptions;
};

}  // namespace game
