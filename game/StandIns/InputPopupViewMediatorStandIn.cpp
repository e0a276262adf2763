/*
 * Feeds swipes to the camera and keeps the touch controls in step with the pointer lock.
 * Initialize registers this object as the source of user input and waits for a player to spawn.
 * The first spawn creates the controls, and from then on Tick shows or hides them.
 */
#include <algorithm>

#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/input/Pointers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Windows.h"
#include "game/CameraThirdPerson/ICameraInputProxy.h"
#include "game/CameraThirdPerson/IPlayerTransformFollower.h"
#include "game/GameServices/ICameraSensitivityService.h"
#include "game/Infrastructure/INeedInitialize.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/Input/IInputService.h"
#include "game/Units/Player/IPlayerProvider.h"

namespace game {
namespace {

/// The hand that turns the camera, until the windows over the game and the hero's weapons do it.
class CameraHand final : public Implements<INeedInitialize, ITickable, ICameraInputProvider> {
public:
    CameraHand(IInputService* inputService, ICameraInputProxy* cameraInputProxy, IPlayerTransformFollower* follower,
               ICameraSensitivityService* sensitivity, IPlayerProvider* playerProvider)
        : _inputService(inputService),
          _cameraInputProxy(cameraInputProxy),
          _follower(follower),
          _sensitivity(sensitivity),
          _playerProvider(playerProvider) {}

    void Initialize() override {
        _cameraInputProxy->RegisterProvider(this, CameraInputType::UserInput);
        _playerProvider->OnSpawnPlayer().Add({this, &CameraHand::Begin});
    }
    /// The controls on the screen are for fingers, and for a mouse that is free.
    void Tick() override {
        // Before the first spawn there are no controls, and the pointer lock is left alone too.
        if (!_controls) return;
        const auto pointers = Pointers::All();
        if (std::any_of(pointers.begin(), pointers.end(), [](const Pointer& one) { return one.Id > 0; })) {
            // Any pointer with an id above zero releases the lock. This comes before the check
            // below, which reads the lock again to decide about the controls.
            Pointers::SetLocked(false);
        }
        // The controls must be active exactly when the pointer is not locked, so equal values mean
        // they are out of step. Locked and active, for example, hides them; when the values differ
        // nothing is called.
        if (_controls->IsActive() == Pointers::IsLocked()) _controls->SetActive(!Pointers::IsLocked());
    }
    Vector2 Input() const override { return _inputService->Swipe().Value(); }
    // Only the consumed value is scaled by the sensitivity; Input gives the raw swipe.
    Vector2 ConsumeInput() override { return Input() * _sensitivity->SensitivityFactor(); }

private:
    void Begin(IUnit*) {
        // The follower is set up again on each spawn, while the controls below are made once and
        // reused.
        _follower->SetOffset({0, 1.55f, 0});
        _follower->SetVerticalConstrainAngles(-25, 60);
        if (!_controls) {
            SceneObject* canvas = SceneObject::CreateCanvas("Controls");
            // Since the controls are not made again while they exist, their canvas has to outlive
            // the scene it was made in.
            canvas->KeepAcrossScenes();
            canvas->Get<Canvas>()->Order = -1;
            _controls = Windows::Make("TouchControls", &canvas->GetTransform(), false);
        }
    }

    IInputService* _inputService;
    ICameraInputProxy* _cameraInputProxy;
    IPlayerTransformFollower* _follower;
    ICameraSensitivityService* _sensitivity;
    IPlayerProvider* _playerProvider;
    Ref<SceneObject> _controls;
};

}  // namespace

STAND_IN(InputPopupViewMediator) { builder.BindInterfacesTo<CameraHand>(); }

}  // namespace game
