#include "engine/container/Implements.h"
#include "engine/input/Pointers.h"
#include "game/CameraThirdPerson/ICameraInputProxy.h"
#include "game/CameraThirdPerson/IPlayerTransformFollower.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/GameServices/ICameraSensitivityService.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/INeedInitialize.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/Input/IInputService.h"
#include "game/Services/Input/InputActionId.h"
#include "game/Units/Player/IPlayerProvider.h"

namespace game {
namespace {

/// The hand that turns the camera, until the windows over the game and the hero's weapons do it.
class CameraHand final : public Implements<INeedInitialize, ICameraInputProvider> {
public:
    CameraHand(IInputService* inputService, ICameraInputProxy* cameraInputProxy, IPlayerTransformFollower* follower,
               ICameraSensitivityService* sensitivity, IPlayerProvider* playerProvider, SignalBus* signalBus)
        : _inputService(inputService),
          _cameraInputProxy(cameraInputProxy),
          _follower(follower),
          _sensitivity(sensitivity),
          _playerProvider(playerProvider),
          _signalBus(signalBus) {}

    void Initialize() override {
        _cameraInputProxy->RegisterProvider(this, CameraInputType::UserInput);
        _playerProvider->OnSpawnPlayer().Add({this, &CameraHand::Begin});
        _inputService->GetState(InputActionId::EnableCursor)->OnPress().Add({this, [] {
                                                                                 Pointers::SetLocked(
                                                                                     !Pointers::IsLocked());
                                                                             }});
    }
    Vector2 Input() const override { return _inputService->Swipe().Value(); }
    Vector2 ConsumeInput() override { return Input() * _sensitivity->SensitivityFactor(); }

private:
    void Begin(IUnit*) {
        _follower->SetOffset({0, 1.55f, 0});
        _follower->SetVerticalConstrainAngles(-25, 60);
        Pointers::SetLocked(true);
        _signalBus->Fire(PrepareCameraSignal{});
        _follower->LookAtPlayerForward();
    }

    IInputService* _inputService;
    ICameraInputProxy* _cameraInputProxy;
    IPlayerTransformFollower* _follower;
    ICameraSensitivityService* _sensitivity;
    IPlayerProvider* _playerProvider;
    SignalBus* _signalBus;
};

}  // namespace

STAND_IN(InputPopupViewMediator) { builder.BindInterfacesTo<CameraHand>(); }

}  // namespace game
