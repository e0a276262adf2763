/*
 * Declares the single place where the game gets its player and its NPCs and hands them back.
 * Spawning the player takes a preset and a pose, while spawning an NPC takes a blueprint that
 * carries the whole request. The private steps that take a unit by reference work on one that
 * already exists, and those with an isPlayer flag serve both kinds. Listeners follow the traffic
 * through three events, and the current player can be asked for at any time.
 */
#pragma once
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/skills/SkillsManagerFactories.h"

namespace engine {
class IObjectResolver;
class SceneObject;
}  // namespace engine

namespace game {

// Forward declarations are enough here because the header uses these types only through pointers,
// references and shared_ptr, or as a declared return type. The source file needs the full types,
// SkinId among them, as SkinOfPlayer returns one by value.
class AgentFactory;
class IAbstractMovementStateMachineFactory;
class IAgentAiDatabase;
class IAssetDatabase;
class ICameraManager;
class ICharacterProvider;
class ICombatMessagesReceiver;
class IConfigProviderService;
class ICrimeRepository;
class ICrimeStarsSystem;
class IDamageHandler;
class IDamageSender;
class IGameEventTrackSystem;
class IGameFeaturesConfiguration;
class IGameObjectFactory;
class IHeroRules;
class IInputService;
class IInteractableOfferStorage;
class ILayersConfig;
class INpcProvider;
class INpcTargetsStorage;
class ISceneAttributeConfigs;
class ISceneService;
class IShelterProvider;
class IUnitAreaRepository;
class IUnitPool;
class IUnitReactionsFactory;
class IUnitSettings;
class IUnitSkinPool;
class IUnitsDatabase;
class IVehicleAvailableService;
class SignalBus;
class UnitAgentStorage;
struct SkinId;

/// Units are built once and reused: taken from the pool, dressed, and given back. Other code relies on the order of the
/// steps.
class UnitFactory final : public Implements<IUnitFactory> {
public:
    // The parameters come in the same order as the fields that hold them. C++ initialises fields
    // in the order of their declaration, whatever the initialiser list says, so keep both in step
    // when adding a service.
    UnitFactory(IObjectResolver* objectResolver, IAssetDatabase* assetDatabase,
                IConfigProviderService* configProviderService, ICharacterProvider* characterProvider,
                ISceneAttributeConfigs* sceneAttributeConfigs, ISceneService* sceneService, AgentFactory* agentFactory,
                IUnitReactionsFactory* unitReactionsFactory, IUnitPool* unitPool, IUnitSkinPool* unitSkinPool,
                IGameEventTrackSystem* gameEventTrackSystem, ILayersConfig* layersConfig,
                ICombatMessagesReceiver* messagesReceiver, INpcTargetsStorage* targetsStorage,
                INpcProvider* unitsProvider, ICrimeStarsSystem* crimeStarsSystem,
                IAbstractMovementStateMachineFactory* movementStateMachineFactory, ICameraManager* cameraManager,
                IInputService* inputService, IUnitSettings* unitSettings, SignalBus* signalBus,
                IVehicleAvailableService* vehicleAvailableService, IGameObjectFactory* gameObjectFactory,
                UnitAgentStorage* agentStorage, ICrimeRepository* crimeRepository,
                IGameFeaturesConfiguration* gameFeaturesConfig, IUnitsDatabase* unitsDatabase,
                IInteractableOfferStorage* interactableOfferStorage, IAgentAiDatabase* aiDatabase,
                IShelterProvider* shelterProvider, IUnitAreaRepository* unitAreaRepository, IHeroRules* heroRules);

    // The events are returned by reference, so listeners attach to the factory's own event and not
    // to a copy that would never be raised.
    Event<IUnit*>& OnSpawnUnit() override { return _onSpawnUnit; }
    Event<IUnit*>& OnReturnUnit() override { return _onReturnUnit; }
    Event<IUnit*>& OnSpawnPlayer() override { return _onSpawnPlayer; }
    // May be nullptr: the handle starts empty, and it also reads as nullptr once the player's
    // scene object is destroyed. Ask again instead of keeping the raw pointer.
    IUnit* Player() const override { return _player.Get(); }
    Task<> PrewarmNpcAsync(int count) override;
    // The list is taken by value because the work may go on after the call returns, when a
    // reference to a caller's temporary would dangle.
    Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*> agents) override;
    IUnit* SpawnPlayer(const UnitPreset& preset, Vector3 position, Quaternion rotation,
                       float healthNormalized) override;
    // The blueprint isn't const, so a caller must expect it to be changed by the spawn; Equip only
    // reads it.
    IUnit* SpawnNpc(INpcBlueprint& blueprint) override;
    void Equip(IUnit& unit, const INpcBlueprint& blueprint) override;
    void Return(IUnit* unit) override;

private:
    IUnit* InstantiateUnit(bool isPlayer, Vector3 position, Quaternion rotation);
    void ConstructUnit(IUnit& unit);
    void ConstructNpc(IUnit& unit);
    void BuildCombatManager(IUnit& unit);
    IUnit* GetUnit(bool isPlayer, Vector3 position, Quaternion rotation);
    IUnit* CreateUnit(const UnitPreset& preset, const SkinId& skinId, Vector3 position, Quaternion rotation,
                      bool isPlayer);
    void InitUnitStats(IUnit& unit, const UnitPreset& preset);
    void SetHeroStats(IUnit& unit, const UnitPreset& preset);
    void InitUnitSkillsManagers(IUnit& unit, const UnitPreset& preset);
    void SetSceneAttribute(IUnit& unit);
    void SetUnitName(IUnit& unit, const UnitPreset& preset);
    SkinId SkinOfPlayer(const UnitPreset& preset);
    static void MoveToActiveScene(IUnit& unit);

    // Being static, the counter is shared by all factories in the process, and a new factory
    // doesn't get one of its own.
    inline static int _unitIndex = 1;  // for NPCs' names
    Event<IUnit*> _onSpawnUnit, _onReturnUnit, _onSpawnPlayer;
    // The raw pointers are borrowed. The class declares no destructor that would release them, so
    // the services have to outlive the factory.
    IObjectResolver* _objectResolver;
    IAssetDatabase* _assetDatabase;
    IConfigProviderService* _configProviderService;
    ICharacterProvider* _characterProvider;
    ISceneAttributeConfigs* _sceneAttributeConfigs;
    ISceneService* _sceneService;
    AgentFactory* _agentFactory;
    IUnitReactionsFactory* _unitReactionsFactory;
    // Retrieving an NPC removes it from the pool until it is returned, but the player stays in his
    // slot, so asking twice gives the same unit.
    IUnitPool* _unitPool;
    // Skins are pooled apart from units, by SkinId, so a reused unit can wear a different skin
    // than before.
    IUnitSkinPool* _unitSkinPool;
    IGameEventTrackSystem* _gameEventTrackSystem;
    ILayersConfig* _layersConfig;
    ICombatMessagesReceiver* _messagesReceiver;
    INpcTargetsStorage* _targetsStorage;
    INpcProvider* _unitsProvider;
    ICrimeStarsSystem* _crimeStarsSystem;
    IAbstractMovementStateMachineFactory* _movementStateMachineFactory;
    ICameraManager* _cameraManager;
    IInputService* _inputService;
    IUnitSettings* _unitSettings;
    SignalBus* _signalBus;
    IVehicleAvailableService* _vehicleAvailableService;
    IGameObjectFactory* _gameObjectFactory;
    UnitAgentStorage* _agentStorage;
    ICrimeRepository* _crimeRepository;
    IGameFeaturesConfiguration* _gameFeaturesConfig;
    IUnitsDatabase* _unitsDatabase;
    IInteractableOfferStorage* _interactableOfferStorage;
    IAgentAiDatabase* _aiDatabase;
    IShelterProvider* _shelterProvider;
    IUnitAreaRepository* _unitAreaRepository;
    IHeroRules* _heroRules;
    // These four are held by value, which is why their header is included above and not just
    // forward declared.
    PlayerActiveSkillsManagerFactory _playerActiveSkillsManagerFactory;
    NpcActiveSkillsManagerFactory _npcActiveSkillsManagerFactory;
    PlayerPassiveSkillsManagerFactory _playerPassiveSkillsManagerFactory;
    NpcPassiveSkillsManagerFactory _enemyPassiveSkillsManagerFactory;
    std::shared_ptr<IDamageHandler> _damageHandlerChain;  // shared by all units
    std::shared_ptr<IDamageSender> _playerSenderChain, _npcSenderChain;
    Ref<IUnit> _player;
};

}  // namespace game
