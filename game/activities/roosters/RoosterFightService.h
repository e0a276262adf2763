#pragma once
#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "game/activities/cutscenes/SceneGround.h"
#include "game/activities/roosters/IRoosterFightService.h"
#include "game/camera/CameraType.h"
#include "game/common/input/ButtonState.h"

namespace game {

class IAssetDatabase;
class ICameraManager;
class IGameObjectFactory;
class IInputService;
class IPlayerProvider;
class IPlayerTransformFollower;
class IThirdPersonCamera;
class ITimeScaleService;
struct IUINavigator;
struct RoosterConfigSet;
struct RoosterFightScreenViewModel;

class RoosterFightService final : public Implements<IRoosterFightService> {
public:
    RoosterFightService(IUINavigator* uiNavigator, ICameraManager* cameraManager, IRoosterFactory* roosterFactory,
                        RoosterConfigSet* roosterConfigSet, IPlayerTransformFollower* playerTransformFollower,
                        IPlayerProvider* playerProvider, IAssetDatabase* assetDatabase,
                        IGameObjectFactory* gameObjectFactory, IInputService* inputService,
                        ITimeScaleService* timeScaleService, ICityCrowdStopAreaStorage* crowd);
    RoosterObject* PlayerRooster() const override;
    RoosterObject* EnemyRooster() const override;
    bool IsFightStart() const override { return _isFightStart; }
    void SetIsFightStart(bool isStarted) override;
    void CreateArena(const GameObjectAssetId& assetId, Vector3 position, Quaternion rotation) override;
    RoosterObject* CreateRooster(const std::string& id, Vector3 position, Quaternion rotation, Vector3 arenaCenter,
                                 float arenaRadius, bool isPlayer) override;
    void StartFight() override;
    void SetupCamera(Vector3 position, Quaternion rotation) override;
    void ClearChallenge() override;
    void DestroyChallenge() override;

private:
    void ListenToPlayer(bool isListening);
    void Steer();
    void OnLeft(ButtonState state);
    void OnRight(ButtonState state);
    void OnStick(const Vector2& stick);
    void OnAttack();
    void OnDodge();
    IThirdPersonCamera* Camera() const;
    void ShowBoth() const;
    SceneGround GroundBefore(Vector3 camera) const;
    void RoosterDead(RoosterObject* deadRooster);
    Task<> EndFight(Ref<RoosterObject> deadRooster);

    IUINavigator& _uiNavigator;
    ICameraManager& _cameraManager;
    IRoosterFactory& _roosterFactory;
    RoosterConfigSet& _roosterConfigSet;
    IPlayerTransformFollower& _playerTransformFollower;
    IPlayerProvider& _playerProvider;
    IAssetDatabase& _assetDatabase;
    IGameObjectFactory& _gameObjectFactory;
    IInputService& _inputService;
    ITimeScaleService& _timeScaleService;
    ICityCrowdStopAreaStorage& _crowd;
    Ref<RoosterObject> _playerRooster, _enemyRooster;
    RoosterFightScreenViewModel* _screen = nullptr;
    Ref<SceneObject> _arena, _cameraPoint;
    std::unique_ptr<ClearedGround> _ground;  // the ring, and everything between it and the camera
    Subscriptions _input;
    bool _leftButton = false, _rightButton = false;  // held
    int _stick = 0;                                  // -1: left, 0: released, 1: right
    bool _isFightStart = false;
};

}  // namespace game
