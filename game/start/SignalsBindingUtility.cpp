#include "game/start/SignalsBindingUtility.h"

#include "engine/container/ContainerBuilder.h"
#include "game/activities/tutorial/FreePlayTutorialEnabledSignal.h"
#include "game/common/MessageInfo.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/units/DetectVehicleSignal.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/shooting/decals/SpawnDecalSignal.h"
#include "game/vehicles/seats/VehicleTheftSignal.h"

namespace game {
namespace {

template <class... Signals> void Declare(ContainerBuilder& builder) {
    (builder.Register<MessageInfo<Signals>>().template As<IMessageInfo>(), ...);
}

}  // namespace

void SignalsBindingUtility::DeclareSignals(ContainerBuilder& builder) {
    Declare<DetectVehicleSignal, CarRemovedSignal, RequestSitToVehicleSignal, PlayerSpawnedSignal,
            CharacterSkillObtainedSignal, GadgetSkillObtainedSignal, GadgetObtainedSignal, GadgetEquippedSignal,
            GadgetUnequippedSignal, CharacterObtainedSignal, CharacterUpgradedSignal, CharacterSkinObtainedSignal,
            CharacterSkinUnlockedSignal, CharacterSkinSelectedSignal, CompleteCampaignLevelCheatSignal,
            SubtractUnitHealthSignal, ShowHitsDamageSignal, HideInteractableObjectHighlightSignal,
            WalkieTalkieMessageSignal, ShowMissionInJournalSignal, SetActiveTimerPopupSignal,
            UpdateDeliveryProgressSignal, ClearDeliveryProgressSignal, ShowVignetteSignal, ShowMissionNarrativeSignal,
            ScannerEffectEndedSignal, UnitDeathSignal, UnitShootSignal, ProjectileHitSignal, NpcTakeDamageSignal,
            DodgedCarSignal, LoginCompleteSignal, RevivePlayerFailSignal, BeginLoadSceneSignal, SceneLoadedSignal,
            MissionRestartSignal, EncounterStatusChangedSignal, EncounterAnalyticSignal, CompleteEncounterCheatSignal,
            GameMetricSignal, FreePlayTutorialEnabledSignal, HighlightProgressionButtonSignal, PrepareCameraSignal,
            SpawnDecalSignal, WeaponObtainedSignal, ForceWeaponObtainedSignal, PlayerHealSignal, ExplosionSignal,
            CarExplosionSignal, CarReturnedToPoolSignal, UpdateTutorialSignal, SpawnTornadoSignal, VehicleTheftSignal,
            LootCollectedSignal>(builder);
}

}  // namespace game
