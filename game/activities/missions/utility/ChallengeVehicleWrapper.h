#pragma once
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Lifetime.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"
#include "game/common/MissionPoints.h"
#include "game/common/input/ButtonState.h"

namespace game {
using namespace engine;

class ICarAI;
class ICarPool;
class ICarTrafficService;
class ICountdownPopupService;
class ICutscene;
class ICutsceneManager;
class IFadePopupService;
class IInputService;
class IUnit;
class IVehicle;
struct CarConfiguration;
struct IUINavigator;
struct IWindowProvider;

/// The car of one challenge: it is held at the start until "GO!", can be reset to the course, and stops at the end.
class ChallengeVehicleWrapper final : public Lifetime {
public:
    ChallengeVehicleWrapper(IUnit* player, ICarTrafficService* carTrafficService, ICarPool* carPool,
                            IWindowProvider* windowProvider, IFadePopupService* fadePopupService,
                            ICountdownPopupService* countdownPopupService, IInputService* inputService,
                            ICutsceneManager* cutsceneManager, IUINavigator* uiNavigator);
    bool IsStarted() const { return _isStarted; }  // after "GO!"

    ICarAI* SpawnVehicle(const CarConfiguration& carConfiguration, const MissionPointConfig& startPoint);
    /// Afterwards the player sits in the car, and it can't drive yet.
    Task<> PreparePlayer();
    /// Switches traffic off, and lets the button for getting out reset the car instead.
    void Activate();
    void Deactivate();
    /// Ends with the countdown. If there is no cutscene, only the countdown is shown.
    Task<> ShowCutscene(Ref<ICutscene> cutscene, std::string localizationId, int countdownDuration,
                        CancellationToken cancellationToken, float showBattleScreenOffset);

    void SetSpawnPosition(Vector3 position, Quaternion rotation);  // for the next reset
    void ResetCar();
    /// Brakes, fades out and moves the player to that place, together with the car if he has won. `inFadeAction` is
    /// called while the screen is black.
    Routine ShowEndAnimationAndTeleport(bool stageIsComplete, MissionPointConfig teleportPoint,
                                        float startAnimationDelay, Delegate<void()> inFadeAction);
    void LeaveVehicle(bool needReturnCar);

private:
    static constexpr float LongestWaitForSeat = 3;  // s; after that he is put into the car at once

    Task<> ShowCountdown(int countdownDuration);
    Routine Brake(float duration);
    Routine WaitForSeat();
    void TeleportOnlyPlayer(const MissionPointConfig& point, bool returnCar);
    void OnLeaveVehicleSetState(ButtonState state);
    bool IsSeated() const;
    IVehicle* Vehicle() const;  // nullptr if the car was removed

    Ref<IUnit> _player;
    ICarTrafficService& _carTrafficService;
    ICarPool& _carPool;
    IWindowProvider& _windowProvider;
    IFadePopupService& _fadePopupService;
    ICountdownPopupService& _countdownPopupService;
    IInputService& _inputService;
    ICutsceneManager& _cutsceneManager;
    IUINavigator& _uiNavigator;
    Ref<ICarAI> _car;
    Subscription _leaveButton;
    Vector3 _carSpawnPosition{0};
    Quaternion _carSpawnRotation{1, 0, 0, 0};
    bool _isStarted = false;
    bool _isActive = false;
};

}  // namespace game
