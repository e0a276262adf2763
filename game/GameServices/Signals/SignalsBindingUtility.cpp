#include "game/GameServices/Signals/SignalsBindingUtility.h"

#include "engine/container/ContainerBuilder.h"
#include "game/DefaultUtils/MessageInfo.h"
#include "game/Features/PassengerControl/VehicleTheftSignal.h"
#include "game/Features/Tutorial/Services/FreePlayTutorialEnabledSignal.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Units/CoreUnit/DetectVehicleSignal.h"
#include "game/Units/CoreUnit/Signals/UnitDeathSignal.h"
#include "game/Units/Shooter/Decals/SpawnDecalSignal.h"
#include "game/Velmora/Common/Metagame/Entities/MetagameSignals.h"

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
            LoginCompleteSignal, RevivePlayerFailSignal, BeginLoadSceneSignal, SceneLoadedSignal, MissionRestartSignal,
            EncounterStatusChangedSignal, EncounterAnalyticSignal, CompleteEncounterCheatSignal, GameMetricSignal,
            FreePlayTutorialEnabledSignal, HighlightProgressionButtonSignal, PrepareCameraSignal, SpawnDecalSignal,
            WeaponObtainedSignal, ForceWeaponObtainedSignal, PlayerHealSignal, ExplosionSignal, CarExplosionSignal,
            CarReturnedToPoolSignal, UpdateTutorialSignal, SpawnTornadoSignal, VehicleTheftSignal, LootCollectedSignal>(
        builder);
}

}  // namespace game
