#include "game/activities/missions/stages/babayka/ScaryRoomDirector.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/camera/SingleCamera.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/audio/sounds/SoundsManager.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/CameraUtility.h"
#include "game/common/input/IInputService.h"
#include "game/ui/services/ICountdownPopupService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"

namespace game {

DESCRIBE(ScaryRoomScenarioConfig, ReachFinalColliderDelay, BabaykaScreamSound, DamageAreaSpeedCurve,
         MaxDamageAreaDistance, MoveDamageAreaDelay, PlayerCameraSpeed, MovePlayerCameraWhenDistanceLargeThan,
         SwitchToBabaykaCameraDelay, BabaykaCameraDuration)
DESCRIBE(ScaryRoomDirector, _startPlayerPosition, _endDamagableAreaPoint, _damagableArea, finalPlayerTrigger, _babayka,
         _playerCameraLookAtTarget, _initialCamera, _playerCamera, _lookAtBabaykaCamera)

namespace {
const int s_screamAndRun = NameHash("ScreamAndRun");
constexpr float EndDistanceSqr = 7;  // m²

/// Ends the room's animations along with the room, as they would otherwise outlive it.
struct CancelAtEnd {
    CancellationSource Source;
    ~CancelAtEnd() { Source.Cancel(); }
};
}  // namespace

Task<ScenarioResult> ScaryRoomDirector::StartScenarioAsync(
    Ref<IUnit> player, IPlayerTransformFollower* playerTransformFollower, const ScaryRoomScenarioConfig* config,
    IInputService* inputService, ICountdownPopupService* countdownPopupService, CancellationToken cancellationToken) {
    _player = player;
    _playerTransformFollower = playerTransformFollower;
    _config = config;
    _inputService = inputService;
    _countdownPopupService = countdownPopupService;
    const CancelAtEnd run{CancellationSource::Linked({cancellationToken})};
    const bool isCancelled = co_await Quiet(PlayAsync(run.Source.Token()));
    for (SingleCamera* camera : {_initialCamera, _playerCamera, _lookAtBabaykaCamera}) camera->Priority = 0;
    _inputHold.End();
    co_return isCancelled ? ScenarioResult::Fail : ScenarioResult::Success;
}

Task<> ScaryRoomDirector::PlayAsync(CancellationToken token) {
    _playerCamera->SetFollowTarget(_playerTransformFollower->FollowTransform());
    _playerCamera->SetLookAtTarget(_playerCameraLookAtTarget);
    co_await UnitUtils::TeleportToAsync(_player, _startPlayerPosition->Position(), _startPlayerPosition->Rotation());
    _playerTransformFollower->FollowTransform()->SetForward(_player->Body()->Forward());
    const float opening = _config->SwitchToBabaykaCameraDelay + _config->BabaykaCameraDuration;
    _countdownPopupService
        ->CountdownAsync(Truncate(opening),
                         {.IsStart = true, .FinalMessage = "Countdown/Run", .CountdownType = CountdownType::Default},
                         token)
        .Forget();
    co_await ShowOpening(token);
    MovePlayer(token).Forget();
    MoveCamera(token).Forget();
    MoveDamageArea(token).Forget();
    co_await WaitForFinalTrigger(token);
    co_await Seconds{_config->ReachFinalColliderDelay, token};
}

void ScaryRoomDirector::SwitchCamera(SingleCamera& camera) {
    for (SingleCamera* other : {_initialCamera, _playerCamera, _lookAtBabaykaCamera}) other->Priority = 0;
    camera.Priority = 100;
}

Task<> ScaryRoomDirector::ShowOpening(CancellationToken token) {
    SwitchCamera(*_initialCamera);
    co_await AfterLateUpdate{token};
    SwitchCamera(*_playerCamera);
    if (_player->HasAnimator()) _player->Animator()->CompleteCameraBlend();
    UnitUtils::SetActiveInput(_player.Get(), false, _inputHold);
    co_await Seconds{_config->SwitchToBabaykaCameraDelay, token};
    if (_babayka) _babayka->SetTrigger(s_screamAndRun);
    SoundsManager::Instance().Play(_config->BabaykaScreamSound);
    SwitchCamera(*_lookAtBabaykaCamera);
    co_await Seconds{_config->BabaykaCameraDuration, token};
    SwitchCamera(*_playerCamera);
    UnitUtils::SetActiveInput(_player.Get(), true, _inputHold);
}

Task<> ScaryRoomDirector::MovePlayer(CancellationToken token) {
    UnitUtils::SetActiveInput(_player.Get(), false, _inputHold);
    while (!token.IsCancelled()) {
        const Vector3 view = _playerCamera->State().FinalOrientation() * Vector3{0, 0, 1};
        // If the camera is looking back at him, he runs towards it, which is down on the stick.
        const Vector2 stick{_inputService->MovementInput().Value().x, view.z < 0 ? -1.0f : 1.0f};
        const Vector2 move = CameraUtility::ConvertToCameraDirection(Normalized(stick), OnGround(view));
        _player->Movement()->MoveAndLook(move, move);
        co_await Quiet(NextUpdate{token});
    }
}

Task<> ScaryRoomDirector::MoveCamera(CancellationToken token) {
    while (const bool goesOn = !co_await Quiet(BeforeLateUpdate{token})) {
        Transform& camera = _playerCamera->GetTransform();
        const float distance = std::abs(_player->Body()->Position().z - camera.Position().z);
        const float missing = static_cast<float>(_config->MovePlayerCameraWhenDistanceLargeThan) - distance;
        if (missing <= 0) continue;
        const float step = Clock::Delta() * missing * static_cast<float>(_config->PlayerCameraSpeed);
        camera.SetPosition(camera.Position() + Vector3{0, 0, step});
    }
}

Task<> ScaryRoomDirector::MoveDamageArea(CancellationToken token) {
    co_await Seconds{_config->MoveDamageAreaDelay, token};
    for (;;) {
        const Vector3 place = _damagableArea->Position();
        const float distance = std::abs(place.z - _player->Body()->Position().z);
        const float speed = _config->DamageAreaSpeedCurve.Evaluate(distance / _config->MaxDamageAreaDistance);
        _damagableArea->SetPosition(place + _damagableArea->Forward() * (speed * Clock::Delta()));
        const Vector3 left = _endDamagableAreaPoint->Position() - _damagableArea->Position();
        if (SquaredLength(left) <= EndDistanceSqr) co_return;
        co_await NextUpdate{token};
    }
}

Task<> ScaryRoomDirector::WaitForFinalTrigger(CancellationToken token) {
    bool isReached = false;
    const Subscription subscription =
        finalPlayerTrigger->OnTrigger().Subscribe({this, [&isReached] { isReached = true; }});
    co_await Until{[&isReached] { return isReached; }, token};
}

}  // namespace game
