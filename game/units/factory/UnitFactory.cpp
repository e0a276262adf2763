/*
 * Builds player and NPC units, prepares them for each spawn and takes them back into a pool.
 * InstantiateUnit builds an object once. CreateUnit then takes it, or a pooled one, and gives it
 * the skin, stats, skills and scene attributes for a preset. SpawnPlayer and SpawnNpc add what
 * differs between the two and announce the unit, and Return strips it again before pooling it.
 * Setup that should last through pooling therefore belongs in the building step, and whatever
 * depends on the preset in CreateUnit.
 */
#include "game/units/factory/UnitFactory.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/scene/IDetailLimiter.h"
#include "game/common/scene/ISceneService.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/Stat.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/Unit.h"
#include "game/units/UnitPreset.h"
#include "game/units/UnitStorage.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/SceneAttributeConfigs.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/EnemyProviders.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/controls/IUnitInput.h"
#include "game/units/damage/DamageHandlerFactory.h"
#include "game/units/damage/IDamageHandler.h"
#include "game/units/damage/IDamageSender.h"
#include "game/units/damage/senders/DamageSendersFactory.h"
#include "game/units/death/DeathHandlers.h"
#include "game/units/factory/INpcBlueprint.h"
#include "game/units/factory/IUnitPool.h"
#include "game/units/factory/IUnitSkinPool.h"
#include "game/units/minds/AgentFactory.h"
#include "game/units/minds/IAggroSign.h"
#include "game/units/minds/UnitAgentStorage.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/units/minds/sensors/ShelterSensor.h"
#include "game/units/minds/sensors/UncoveredPositionSensor.h"
#include "game/units/movement/ILayersConfig.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/states/IMovementStateMachine.h"
#include "game/units/movement/states/IMovementStateMachineFactory.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/BattleStateObservers.h"
#include "game/units/player/IHeroRules.h"
#include "game/units/player/PlayerAcrobaticInputListener.h"
#include "game/units/player/PlayerController.h"
#include "game/units/reactions/IUnitReactionsFactory.h"
#include "game/units/reactions/UnitReactionManager.h"
#include "game/units/settings/IUnitSettings.h"
#include "game/units/settings/UnitPrefabsSettings.h"
#include "game/units/settings/UnitsSkillsDictionary.h"
#include "game/units/shooting/IWeaponPool.h"
#include "game/units/shooting/controllers/NPCWeaponController.h"
#include "game/units/skills/ActiveSkillsManager.h"
#include "game/units/skills/PassiveSkillsManager.h"
#include "game/units/skills/SkillTaskManagers.h"
#include "game/units/state/UnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"
#include "game/units/stats/UnitEnergy.h"
#include "game/vehicles/boarding/IVehicleDetector.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {

BINDING(UnitFactory) { builder.BindInterfacesTo<UnitFactory>(); }

// The services are kept as plain pointers and are not owned, so they have to outlive the factory.
// The damage handler chain is created once here and passed to the combat manager of each unit
// built.
UnitFactory::UnitFactory(
    IObjectResolver* objectResolver, IAssetDatabase* assetDatabase, IConfigProviderService* configProviderService,
    ICharacterProvider* characterProvider, ISceneAttributeConfigs* sceneAttributeConfigs, ISceneService* sceneService,
    AgentFactory* agentFactory, IUnitReactionsFactory* unitReactionsFactory, IUnitPool* unitPool,
    IUnitSkinPool* unitSkinPool, IGameEventTrackSystem* gameEventTrackSystem, ILayersConfig* layersConfig,
    ICombatMessagesReceiver* messagesReceiver, INpcTargetsStorage* targetsStorage, INpcProvider* unitsProvider,
    ICrimeStarsSystem* crimeStarsSystem, IAbstractMovementStateMachineFactory* movementStateMachineFactory,
    ICameraManager* cameraManager, IInputService* inputService, IUnitSettings* unitSettings, SignalBus* signalBus,
    IVehicleAvailableService* vehicleAvailableService, IGameObjectFactory* gameObjectFactory,
    UnitAgentStorage* agentStorage, ICrimeRepository* crimeRepository, IGameFeaturesConfiguration* gameFeaturesConfig,
    IUnitsDatabase* unitsDatabase, IInteractableOfferStorage* interactableOfferStorage, IAgentAiDatabase* aiDatabase,
    IShelterProvider* shelterProvider, IUnitAreaRepository* unitAreaRepository, IHeroRules* heroRules)
    : _objectResolver(objectResolver),
      _assetDatabase(assetDatabase),
      _configProviderService(configProviderService),
      _characterProvider(characterProvider),
      _sceneAttributeConfigs(sceneAttributeConfigs),
      _sceneService(sceneService),
      _agentFactory(agentFactory),
      _unitReactionsFactory(unitReactionsFactory),
      _unitPool(unitPool),
      _unitSkinPool(unitSkinPool),
      _gameEventTrackSystem(gameEventTrackSystem),
      _layersConfig(layersConfig),
      _messagesReceiver(messagesReceiver),
      _targetsStorage(targetsStorage),
      _unitsProvider(unitsProvider),
      _crimeStarsSystem(crimeStarsSystem),
      _movementStateMachineFactory(movementStateMachineFactory),
      _cameraManager(cameraManager),
      _inputService(inputService),
      _unitSettings(unitSettings),
      _signalBus(signalBus),
      _vehicleAvailableService(vehicleAvailableService),
      _gameObjectFactory(gameObjectFactory),
      _agentStorage(agentStorage),
      _crimeRepository(crimeRepository),
      _gameFeaturesConfig(gameFeaturesConfig),
      _unitsDatabase(unitsDatabase),
      _interactableOfferStorage(interactableOfferStorage),
      _aiDatabase(aiDatabase),
      _shelterProvider(shelterProvider),
      _unitAreaRepository(unitAreaRepository),
      _heroRules(heroRules),
      _playerActiveSkillsManagerFactory(configProviderService, characterProvider),
      _playerPassiveSkillsManagerFactory(configProviderService, characterProvider),
      _damageHandlerChain(DamageHandlerFactory(configProviderService, objectResolver).CreateChain()) {
    // Both sender chains are ready before the first unit is built; BuildCombatManager only picks
    // one by IsPlayer.
    const DamageSendersFactory senders(configProviderService, objectResolver);
    _playerSenderChain = senders.CreateChain(true);
    _npcSenderChain = senders.CreateChain(false);
}

// Return marks objects to be kept across scenes, so a reused unit has to be moved into the active
// scene again, just like a new one.
void UnitFactory::MoveToActiveScene(IUnit& unit) { unit.Body()->Transform()->Object().MoveTo(Scene::Active()); }

// ---- building a unit once

IUnit* UnitFactory::InstantiateUnit(bool isPlayer, Vector3 position, Quaternion rotation) {
    const auto& prefabs = *_configProviderService->Get<UnitPrefabsSettings>();
    SceneObject* object = _gameObjectFactory->Instantiate(isPlayer ? *prefabs.playerPrefab : *prefabs.enemyPrefab,
                                                          position, rotation, nullptr, isPlayer);
    Unit* unit = object->Get<Unit>();
    // The steps below read IsPlayer to choose enemy providers, task managers and damage chains, so
    // it has to be set before them.
    unit->SetIsPlayer(isPlayer);
    unit->CacheComponents();
    ConstructUnit(*unit);
    if (isPlayer) {
        // These components are optional; one that the prefab lacks is skipped.
        if (auto* controller = object->Get<PlayerController>()) controller->Construct(_cameraManager, _inputService);
        if (auto* listener = object->Get<PlayerAcrobaticInputListener>()) listener->Construct(_inputService);
        if (auto* observer = object->Get<PlayerBattleStateObserver>()) observer->Construct(_unitsProvider);
    } else if (unit->NpcController() != nullptr) {
        ConstructNpc(*unit);
    }
    BuildCombatManager(*unit);
    // The provider was made in ConstructUnit, but is started only here, after the NPC's controller
    // and the combat manager have been set up.
    unit->EnemyProvider()->Initialize();
    unit->Movement()->SetStateMachine(_movementStateMachineFactory->GetStateMachine(unit));
    // Units made in advance need this, too: otherwise the first people in the streets would ignore the quality's limit.
    _objectResolver->Resolve<IDetailLimiter>()->LimitLods(unit->Body()->Transform()->Object());
    MoveToActiveScene(*unit);
    return unit;
}

// Connects what players and NPCs have in common. It runs once for each object, not for each spawn,
// so nothing here may depend on a preset.
void UnitFactory::ConstructUnit(IUnit& unit) {
    UnitStorage::Register(&unit);
    std::shared_ptr<IEnemyProvider> enemies;
    if (unit.IsPlayer()) {
        enemies = std::make_shared<PlayerEnemyProvider>(_unitsProvider);
    } else {
        // The player is passed as a delegate instead of a pointer, because NPCs can be made in
        // advance, before there is a player. Asking at the time of use also gives the current one
        // after a new spawn.
        enemies = std::make_shared<NpcEnemyProvider>(&unit, _unitsProvider, _targetsStorage, _crimeStarsSystem,
                                                     _crimeRepository, Delegate<IUnit*()>(this, &UnitFactory::Player));
    }
    unit.Construct(_unitSettings, MakeShared<UnitState>(&unit, _unitSettings),
                   MakeShared<UnitEnergy>(_unitSettings->EnergyConfig()),
                   DeathHandlerUtility::GetDeathController(&unit, _signalBus), enemies);
    if (unit.VehicleDetector() != nullptr) {
        unit.VehicleDetector()->Construct(_signalBus, _inputService, _vehicleAvailableService,
                                          _interactableOfferStorage, _heroRules);
    }
    unit.Input()->Construct(_cameraManager, _inputService);
}

// Connects the parts that only NPCs have. Each sensor is looked up by type and skipped if the unit
// lacks it, so prefabs may carry different sets. A new kind of sensor that needs services gets
// them here.
void UnitFactory::ConstructNpc(IUnit& unit) {
    unit.NpcController()->Construct(_agentStorage, _unitsProvider);
    if (auto* weapons = dynamic_cast<NPCWeaponController*>(unit.WeaponController())) {
        weapons->Construct(_signalBus, _objectResolver->Resolve<IWeaponPool>());
    }
    if (auto* aggro = unit.Body()->Transform()->Object().Get<IAggroSign>()) aggro->Connect(*_objectResolver);
    UnitAgentSensorStorage* senses = UnitAgentSensorStorage::Of(&unit);
    // Only sensors are handled below; anything else an NPC needs has to go above this return.
    if (senses == nullptr) return;
    if (auto* sensor = senses->Get<CrimeSensor>()) sensor->Construct(_crimeRepository, _unitsProvider);
    if (auto* sensor = senses->Get<EnemySensor>()) sensor->Construct(_crimeStarsSystem);
    if (auto* sensor = senses->Get<LeaderSensor>()) sensor->Construct(this);
    if (auto* sensor = senses->Get<ShelterSensor>()) sensor->Construct(_shelterProvider);
    if (auto* sensor = senses->Get<UncoveredPositionSensor>()) {
        sensor->Construct(_layersConfig->CollisionLayer(), _unitAreaRepository);
    }
    if (auto* sensor = senses->Get<AggroSensor>()) sensor->Construct(_signalBus);
    if (auto* sensor = senses->Get<CarSensor>()) sensor->Construct(_signalBus, this);
}

// Gives the unit its own managers for reactions, skills and skill tasks, and hands them over
// together with the common damage chains. The task manager is made last because it takes a plain
// pointer to the active skills, which must therefore live as long as it does.
void UnitFactory::BuildCombatManager(IUnit& unit) {
    auto reactions = MakeShared<UnitReactionManager>(_unitReactionsFactory, &unit);
    auto activeSkills = MakeShared<ActiveSkillsManager>(&unit, _objectResolver);
    auto passiveSkills = MakeShared<PassiveSkillsManager>(&unit, _objectResolver);
    std::shared_ptr<ISkillTaskManager> tasks;
    if (unit.IsPlayer()) {
        tasks = MakeShared<PlayerSkillTaskManager>(&unit, activeSkills.get());
    } else {
        tasks = MakeShared<EnemySkillTaskManager>(&unit, activeSkills.get());
    }
    unit.CombatManager()->Build(_messagesReceiver, reactions, activeSkills, passiveSkills, tasks, _damageHandlerChain,
                                unit.IsPlayer() ? _playerSenderChain : _npcSenderChain, _gameEventTrackSystem);
}

// ---- preparing it for use

IUnit* UnitFactory::GetUnit(bool isPlayer, Vector3 position, Quaternion rotation) {
    IUnit* unit = _unitPool->TryRetrieve(isPlayer);
    if (unit == nullptr) {
        unit = InstantiateUnit(isPlayer, position, rotation);
    } else {
        // A pooled unit may still carry attributes and movement settings from its last use, and
        // stands elsewhere. A new one has just got its pose and state machine in InstantiateUnit,
        // so only this branch needs these steps.
        unit->Body()->Transform()->SetPose(position, rotation);
        unit->State()->Attributes()->Reset();
        unit->Movement()->SetDisableRootMotion(false);  // or somebody taken out of a cutscene could never walk again
        // The player gets his state machine from the factory again; a pooled NPC keeps the one it
        // was given when built.
        if (isPlayer) unit->Movement()->SetStateMachine(_movementStateMachineFactory->GetStateMachine(unit));
    }
    MoveToActiveScene(*unit);
    return unit;
}

// The part that both kinds of spawn share: take an object, switch it off, then load everything
// that follows from the preset. The caller has to finish the unit and raise the spawn events, as
// neither happens here.
IUnit* UnitFactory::CreateUnit(const UnitPreset& preset, const SkinId& skinId, Vector3 position, Quaternion rotation,
                               bool isPlayer) {
    _objectResolver->Resolve<ISkinDatabase>()->Get(skinId);  // so that an unknown id fails before a unit is taken
    IUnit* unit = GetUnit(isPlayer, position, rotation);
    unit->SetIsActive(false);
    unit->SetSkin(*_unitSkinPool, skinId);
    // Follows SetSkin, because the skin brings the animator with it.
    UnitUtils::SetAnimationStyle(unit, preset);
    InitUnitStats(*unit, preset);
    if (!isPlayer) unit->CombatManager()->Clear();  // before adding skills, as it would remove them too
    InitUnitSkillsManagers(*unit, preset);
    SetSceneAttribute(*unit);
    unit->Initialize(preset, _layersConfig);
    return unit;
}

// Starts from the preset's base health and then adjusts it: by learnt stats for a hero, by the
// configured multiplier for an NPC.
void UnitFactory::InitUnitStats(IUnit& unit, const UnitPreset& preset) {
    unit.Stats()->InitStats(&preset);
    unit.Health()->Init(preset.baseHealth);
    if (unit.IsPlayer()) return SetHeroStats(unit, preset);
    const float limit = static_cast<float>(unit.State()->HealthLimit().Value());
    // The product is cut to a whole number, but is at least 1. A limit of 150 with a multiplier of
    // 0.75 gives 112.5 and so 112; a limit of 3 with 0.1 gives 0.3, which is raised to 1 instead
    // of being cut to 0.
    unit.State()->InitHealthLimit(Truncate(std::max(1.0f, limit * _gameFeaturesConfig->NpcHealthMultiplier())));
}

/// Applies what the hero has learnt. For the same person as a passer-by, the preset's values stay.
void UnitFactory::SetHeroStats(IUnit& unit, const UnitPreset& preset) {
    // Stamina is passed on as a ratio to this value: 150 becomes an endurance of 1.5.
    constexpr float UsualStamina = 100;
    const std::shared_ptr<Character> hero = _characterProvider->Get(ConvertId<CharacterId>(preset.Id()));
    if (hero == nullptr) return;
    // Stats with other names are ignored. If a name occurs twice, the later one counts.
    for (const Stat& stat : hero->Stats()) {
        // Replaces the base health that InitUnitStats has just set; fractions are dropped, so
        // 250.9 gives 250.
        if (stat.Name == "Health") unit.Health()->Init(Truncate(stat.Value));
        if (stat.Name == "Damage") unit.Stats()->SetPower(stat.Value);
        if (stat.Name == "Stamina") unit.Energy()->SetEndurance(stat.Value / UsualStamina);
    }
}

// Fills the skill managers made in BuildCombatManager. NPCs and the player use different
// factories, of which the player's were also given the config and character services. Only the
// player gets a usage sequence here.
void UnitFactory::InitUnitSkillsManagers(IUnit& unit, const UnitPreset& preset) {
    ICombatManager& combat = *unit.CombatManager();
    if (!unit.IsPlayer()) {
        _npcActiveSkillsManagerFactory.Initialize(*combat.ActiveSkills(), preset);
        _enemyPassiveSkillsManagerFactory.Initialize(*combat.PassiveSkills(), preset);
        return;
    }
    _playerActiveSkillsManagerFactory.Initialize(*combat.ActiveSkills(), preset);
    _playerPassiveSkillsManagerFactory.Initialize(*combat.PassiveSkills(), preset);
    const auto* skills = _configProviderService->Get<UnitsSkillsDictionary>();
    // The dictionary is optional; without it, no sequence is set here.
    if (skills != nullptr) {
        combat.SkillTaskManager()->SetUsageSequence(skills->GetDecoder(preset).activeSkillsSequence);
    }
}

// Has to run for each spawn and not just once for each object, as GetUnit resets the attributes of
// a reused unit and the scene may have changed since. A scene without a config adds nothing.
void UnitFactory::SetSceneAttribute(IUnit& unit) {
    const SceneAttributeConfig* config =
        _sceneAttributeConfigs->GetSceneAttributeConfigBySceneId(_sceneService->CurrentSceneId());
    if (config != nullptr) unit.State()->Attributes()->TryApply(unit.IsPlayer() ? config->Player : config->Enemy);
}

// ---- the player

SkinId UnitFactory::SkinOfPlayer(const UnitPreset& preset) {
    // The skin chosen for the character comes before the preset's, which is used if there is no
    // such character or it has no current skin. The chosen skin only names an asset; the id to ask
    // the skin pool for is found in that asset.
    const std::shared_ptr<Character> character = _characterProvider->Get(ConvertId<CharacterId>(preset.Id()));
    const std::shared_ptr<CharacterSkin> skin = character == nullptr ? nullptr : character->CurrentSkin();
    if (skin == nullptr) return preset.skinId;
    return _assetDatabase->GetScriptableObject<Skin>(skin->SkinAssetId()).Id();
}

IUnit* UnitFactory::SpawnPlayer(const UnitPreset& preset, Vector3 position, Quaternion rotation,
                                float healthNormalized) {
    IUnit* unit = CreateUnit(preset, SkinOfPlayer(preset), position, rotation, true);
    // Set before the events below, so listeners that ask the factory for its player get this unit.
    _player = unit;
    // Comes after CreateUnit, which initializes the health and would overwrite a share set
    // earlier.
    unit->Health()->SetNormalize(healthNormalized);
    unit->Body()->Transform()->Object().KeepAcrossScenes();  // others keep references to him
    // Return switches the scene object off, so a reused player has to be switched on again.
    unit->Body()->Transform()->Object().SetActive(true);
    UnitUtils::UpdateDebugSettings(unit);
    // The player raises both events, the general one first; a listener to both hears of him twice.
    _onSpawnUnit(unit);
    _onSpawnPlayer(unit);
    return unit;
}

// ---- NPCs

IUnit* UnitFactory::SpawnNpc(INpcBlueprint& blueprint) {
    // Only the id selects the preset, which supplies stats and skills. Skin, behaviour and weapon
    // are read from the blueprint, which may deviate from that preset.
    const UnitPreset& preset = *_unitsDatabase->Get(blueprint.UnitId());
    _aiDatabase->Get(blueprint.AgentBehaviourId());  // so that an unknown id fails before a unit is taken
    IUnit* unit = CreateUnit(preset, blueprint.SkinId(), blueprint.Position(), blueprint.Rotation(), false);
    // Comes before the blueprint's actions, so an action that turns on the AI finds the behaviour
    // and weapon in place, and actions can still change what was set up until then.
    Equip(*unit, blueprint);
    blueprint.InvokeInitialize(unit);
    SetUnitName(*unit, preset);
    // Raised last, so listeners see the NPC equipped, initialized and named.
    _onSpawnUnit(unit);
    return unit;
}

// Each half is applied only if the unit has the matching controller: without an NPC weapon
// controller its weapon isn't touched, and without an NPC controller it gets no behaviour. The
// behaviour id must be known to the AI database.
void UnitFactory::Equip(IUnit& unit, const INpcBlueprint& blueprint) {
    if (auto* weapons = dynamic_cast<NPCWeaponController*>(unit.WeaponController())) {
        weapons->SetBaseWeaponId(blueprint.WeaponId());
    }
    if (unit.NpcController() != nullptr) {
        unit.NpcController()->SetBehaviour(*_agentFactory, *_aiDatabase->Get(blueprint.AgentBehaviourId()));
    }
}

void UnitFactory::SetUnitName(IUnit& unit, const UnitPreset& preset) {
    // The index grows with each naming, so a reused object gets a new number and NPCs of the same
    // role and skin can be told apart. With a role printed as Guard, index 7 and skin thug, the
    // name is NPC_Guard(7)_thug.
    unit.Body()->Transform()->Object().SetName(
        Format("NPC_{0}({1})_{2}", UnitUtils::GetRole(&unit), _unitIndex++, preset.skinId.Text()));
}

// Sends each new unit through Return, so it enters the pool in the same condition as a used one.
// This also raises the return event for units that were never spawned. The pose is only a
// placeholder, as GetUnit sets the real one. A count of 0 or less does nothing.
Task<> UnitFactory::PrewarmNpcAsync(int count) {
    for (int i = 0; i < count; ++i) Return(InstantiateUnit(false, Vector3{0}, Quaternion{1, 0, 0, 0}));
    co_return;
}
// A config may occur in the list several times, once for each agent wanted, so duplicates must not
// be removed.
Task<> UnitFactory::PrewarmAgentsAsync(std::vector<const UnitAgentConfig*> agents) {
    _agentFactory->Prewarm(agents);
    co_return;
}

// ---- returning it

void UnitFactory::Return(IUnit* unit) {
    // An NPC that is already in the pool is left alone; adding it again could give the same unit
    // to two spawns.
    if (_unitPool->Contains(unit)) return;
    // Raised before anything is taken away, so listeners can still read the unit's skin, state and
    // position.
    _onReturnUnit(unit);
    // Muted before the clearing below, so that removing skills doesn't announce attribute changes
    // of a unit that is on its way out.
    unit->State()->Attributes()->MuteEvents();
    unit->CombatManager()->Clear();
    // Without a body there is nothing to use again, so the unit doesn't go into the pool.
    if (unit->Body() == nullptr || unit->Body()->Transform() == nullptr) return;
    // Done while the unit is still in its place and active, before it is detached and switched
    // off.
    if (unit->State()->CurrentVehicle() != nullptr) UnitVehicleUtility::TryLeaveVehicle(unit);
    // Needs the animator, so it has to come before RemoveSkin.
    UnitUtils::RestoreAnimationStyle(unit);
    SceneObject& object = unit->Body()->Transform()->Object();
    // Detached and kept across scenes, so that neither the end of its parent nor a change of scene
    // takes the pooled object with it.
    object.GetTransform().SetParent(nullptr);
    object.KeepAcrossScenes();
    unit->SetIsActive(false);
    if (unit->NpcController() != nullptr) unit->NpcController()->SetEnableAI(false);
    // One last update, with the unit inactive and its AI off but its scene object still on.
    if (unit->Movement()->StateMachine() != nullptr) unit->Movement()->StateMachine()->OnUpdate(Clock::Delta());
    object.SetActive(false);
    unit->RemoveSkin(*_unitSkinPool);
    // Otherwise the next spawn would get a dead unit from the pool.
    if (unit->State()->IsDead()) {
        unit->DeathHandler()->Revive(true);
        unit->SetIsActive(false);  // as reviving puts it into play
    }
    unit->Reset();
    // From here on the pool may hand the unit out again, so nothing may change it after this call.
    _unitPool->Return(unit);
}

}  // namespace game
