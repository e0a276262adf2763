#pragma once
#include <string>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"
#include "game/common/signals/EncounterStatus.h"

namespace game {
using namespace engine;

class IUnit;
class IVehicle;
class IWorldLootContent;
struct VignetteBlinkConfig;

struct BeginLoadSceneSignal {
    std::string SceneName;
};
struct SceneLoadedSignal {
    std::string SceneName;
};
struct LoginCompleteSignal {};
struct PlayerSpawnedSignal {};
struct PrepareCameraSignal {};

enum class MissionRestartReason { None, PlayerDead, RestartMission, MissionFailed };
struct MissionRestartSignal {
    game::MissionRestartReason MissionRestartReason = game::MissionRestartReason::None;
};
struct RevivePlayerFailSignal {};

struct CarExplosionSignal {
    IVehicle* Vehicle = nullptr;
};
struct CarRemovedSignal {
    IVehicle* Vehicle = nullptr;
};
struct CarReturnedToPoolSignal {
    IVehicle* Vehicle = nullptr;
};

struct EncounterStatusChangedSignal {
    EncounterStatus Status = EncounterStatus::Initialize;
};
struct EncounterAnalyticSignal {
    EncounterAnalyticStatus Status = EncounterAnalyticStatus::Initialize;
    int DurationMs = 0;
    game::MissionId MissionId;
};
struct CompleteEncounterCheatSignal {};

struct ExplosionSignal {
    Vector3 Position{0};
    bool IsPlayer = false;  // caused by the player
};
struct NpcTakeDamageSignal {
    IUnit* NpcUnit = nullptr;
};
/// Somebody runs out of the way of the player's car.
struct DodgedCarSignal {
    IVehicle* Vehicle = nullptr;
};
/// Fired after a hit has taken health.
struct SubtractUnitHealthSignal {
    IUnit* Unit = nullptr;
};
struct UnitShootSignal {
    IUnit* Unit = nullptr;  // the shooter
};
struct ProjectileHitSignal {
    IUnit* Unit = nullptr;  // the shooter
    Vector3 StartPosition{0};
    Vector3 HitPoint{0};
};
struct SpawnTornadoSignal {
    std::string TornadoId;
    Vector3 Position{0};
    Quaternion Rotation{1, 0, 0, 0};
    float DestroyDelay = 0;  // s
};
struct LootCollectedSignal {
    const IWorldLootContent* Reward = nullptr;
    bool IsFree = false;
};

struct HideInteractableObjectHighlightSignal {
    std::string IndicatorId;
};
struct HighlightProgressionButtonSignal {};
struct ScannerEffectEndedSignal {};
struct SetActiveTimerPopupSignal {
    bool State = false;
    float Duration = 0;  // s
};
struct ShowHitsDamageSignal {
    int CurrentItemIndex = 0;
    int MaxItemsCount = 0;
    float DamageMultiplier = 0;
};
struct UpdateDeliveryProgressSignal {
    int CurrentItemIndex = 0;
    int MaxItemsCount = 0;
};
struct ClearDeliveryProgressSignal {};
struct ShowMissionInJournalSignal {
    std::string Name;
    float ShowDuration = 0;  // s
};
struct ShowMissionNarrativeSignal {};
struct ShowVignetteSignal {
    const VignetteBlinkConfig* Config = nullptr;
};
struct WalkieTalkieMessageSignal {
    std::string Author;
    std::string Message;
    float Duration = 0;  // s
};

}  // namespace game
