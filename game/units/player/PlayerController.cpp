#include "game/units/player/PlayerController.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/common/CameraUtility.h"
#include "game/common/input/IInputService.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/skills/ISkillTaskManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitEnergy.h"

namespace game {

DESCRIBE(PlayerController, sprintActionId)

void PlayerController::Construct(ICameraManager* cameraManager, IInputService* inputService) {
    _cameraManager = cameraManager;
    _inputService = inputService;
    if (IsActiveAndEnabled()) Follow();
}
void PlayerController::OnEnabled() {
    if (_inputService != nullptr) Follow();
}

void PlayerController::Follow() {
    IUnitEnergy& energy = *Unit()->Energy();
    Unit()->State()->SetIsSprintRequested(energy.IsAvailable().Value() &&
                                          DevelopmentSettings::Player().sprintByDefault);
    _subscriptions.Add(energy.IsAvailable().Subscribe({this, &PlayerController::OnEnergyAvailable}));
    _subscriptions.Add(_inputService->OnSetState().Subscribe({this, &PlayerController::OnInputEvent}));
    if (!sprintActionId.IsMissing()) {
        IInputActionControl& sprint = *_inputService->GetState(sprintActionId);
        _subscriptions.Add(sprint.OnSetState().Subscribe({this, &PlayerController::OnSprint}));
    }
    _subscriptions.Add(_inputService->MovementInput().Subscribe({this, &PlayerController::OnDirection}));
    SendCurrentInput().Forget();
}
void PlayerController::OnDisabled() { _subscriptions.Clear(); }

// The stick may have been held since before the hero appeared.
Task<> PlayerController::SendCurrentInput() {
    while (!Unit()->IsActive()) co_await NextUpdate{};
    OnDirection(_inputService->MovementInput().Value());
}

bool PlayerController::IsDeaf() const {
    const IUnitState& state = *Unit()->State();
    return !Unit()->IsActive() || state.DisableSkillInput() || state.IsCinematicPlaying();
}

void PlayerController::OnInputEvent(const std::string& actionName, ButtonState state) {
    if (IsDeaf()) return;
    if (IWeaponController* weapon = Unit()->WeaponController(); weapon != nullptr && actionName.starts_with("Slot")) {
        const IAmmoController* ammo = weapon->AmmoController();
        if (!Unit()->State()->InBattle().Value() || (ammo != nullptr && !ammo->HasAmmoInClip())) weapon->StartReload();
    }
    if (ICombatManager* combat = Unit()->CombatManager(); combat != nullptr && combat->SkillTaskManager() != nullptr) {
        combat->SkillTaskManager()->HandleEvent(actionName, state);
    }
}

/// Fists keep striking while the button is held, though more slowly than for a player who times his blows.
void PlayerController::StrikeOn() {
    constexpr float Pause = 0.5f;  // s
    const bool isHeld = _inputService->GetState(InputActionId::Attack)->State() == ButtonState::Hold;
    if (isHeld && Clock::Time() < _nextBlow) return;
    _nextBlow = Clock::Time() + Pause;
    const IWeaponController* weapon = Unit()->WeaponController();
    const ICombatManager* combat = Unit()->CombatManager();
    if (!isHeld || IsDeaf() || (weapon != nullptr && weapon->CurrentActiveWeapon() != nullptr)) return;
    if (combat != nullptr && combat->SkillTaskManager() != nullptr) {
        combat->SkillTaskManager()->HandleEvent(InputActionId::Attack.Text(), ButtonState::Tap);
    }
}

void PlayerController::OnEnergyAvailable(bool isAvailable) {
    if (!isAvailable) Unit()->State()->SetIsSprint(false);
}
void PlayerController::OnSprint(ButtonState state) {
    IUnitState& unit = *Unit()->State();
    if (IsDeaf()) {
        if (state != ButtonState::Release) return;
        unit.SetIsSprintRequested(false);
        unit.SetIsSprint(false);
        return;
    }
    const bool isHeld = state == ButtonState::Press || state == ButtonState::Hold;
    unit.SetIsSprintRequested(isHeld || DevelopmentSettings::Player().sprintByDefault);
    unit.SetIsSprint(Unit()->Energy()->IsAvailable().Value() && unit.IsSprintRequested());
}

void PlayerController::OnDirection(Vector2 direction) {
    if (!Unit()->IsActive() || Unit()->State()->IsCinematicPlaying()) direction = Vector2{0};
    _direction = direction;
    IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (IsSamePlace(direction, Vector2{0})) {
        attributes.TryRemove(UnitAttributesUtility::ControlledByJoystick);
    } else {
        attributes.TryApply(UnitAttributesUtility::ControlledByJoystick);
    }
}

void PlayerController::OnUpdate() {
    if (_cameraManager == nullptr || !Unit()->IsActive()) return;
    StrikeOn();
    IUnitState& state = *Unit()->State();
    if (state.DisableMovementInput() || state.IsCinematicPlaying()) return;
    const Vector2 look = _cameraManager->PlayerCamera()->Forward();
    const Vector2 move = CameraUtility::ConvertToCameraDirection(_direction, look) * std::min(Length(_direction), 1.0f);
    state.SetPureStickDirection(_direction);
    state.SetStickDirection(move);
    Unit()->Movement()->MoveAndLook(move, look);
}

}  // namespace game
