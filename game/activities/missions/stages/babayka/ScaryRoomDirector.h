#pragma once
#include <string>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/activities/missions/stages/babayka/PlayerTriggers.h"

namespace engine {
class Animator;
class SingleCamera;
}  // namespace engine

namespace game {
using namespace engine;

class ICountdownPopupService;
class IInputService;
class IPlayerTransformFollower;
class IUnit;

struct ScaryRoomScenarioConfig {
    float ReachFinalColliderDelay = 0;              // s between the end of the room and success
    std::string BabaykaScreamSound;                 // the sound's key
    AnimationCurve DamageAreaSpeedCurve;            // m/s, by how far the area is behind him (0 to 1)
    float MaxDamageAreaDistance = 1;                // m; this distance counts as 1 in the curve
    float MoveDamageAreaDelay = 0;                  // s after the start
    int PlayerCameraSpeed = 0;                      // 1/s, as a share of the remaining distance
    int MovePlayerCameraWhenDistanceLargeThan = 0;  // m; if he is nearer, the camera backs away
    float SwitchToBabaykaCameraDelay = 0;           // s
    float BabaykaCameraDuration = 0;                // s

    DESCRIBED(ScaryRoomScenarioConfig)
};

enum class ScenarioResult { Success, Fail };

/// Runs the chase through the scary room, which lies along the world's z axis: the player runs automatically and only
/// steers, with a deadly area following him.
class ScaryRoomDirector : public Component {
public:
    /// Returns Fail if it was cancelled. Afterwards, the player controls himself again.
    Task<ScenarioResult> StartScenarioAsync(Ref<IUnit> player, IPlayerTransformFollower* playerTransformFollower,
                                            const ScaryRoomScenarioConfig* config, IInputService* inputService,
                                            ICountdownPopupService* countdownPopupService,
                                            CancellationToken cancellationToken);
    void SwitchCamera(SingleCamera& camera);

private:
    Task<> PlayAsync(CancellationToken token);
    Task<> ShowOpening(CancellationToken token);
    Task<> MovePlayer(CancellationToken token);
    Task<> MoveCamera(CancellationToken token);
    Task<> MoveDamageArea(CancellationToken token);
    Task<> WaitForFinalTrigger(CancellationToken token);

    Transform* _startPlayerPosition = nullptr;
    Transform* _endDamagableAreaPoint = nullptr;
    Transform* _damagableArea = nullptr;
    PlayerTrigger* finalPlayerTrigger = nullptr;
    Ref<Animator> _babayka;
    Transform* _playerCameraLookAtTarget = nullptr;
    SingleCamera* _initialCamera = nullptr;
    SingleCamera* _playerCamera = nullptr;
    SingleCamera* _lookAtBabaykaCamera = nullptr;

    Ref<IUnit> _player;
    IPlayerTransformFollower* _playerTransformFollower = nullptr;
    const ScaryRoomScenarioConfig* _config = nullptr;
    IInputService* _inputService = nullptr;
    ICountdownPopupService* _countdownPopupService = nullptr;
    Subscription _inputHold;

    DESCRIBED(ScaryRoomDirector)
};

}  // namespace game
