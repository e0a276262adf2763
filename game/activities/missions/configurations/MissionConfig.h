#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/activities/missions/MissionIds.h"
#include "game/common/Ids.h"
#include "game/common/LoopType.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class IConditionConfig;
class IContent;
class ILaunchMissionMethodConfig;
class IMissionPointProvider;

/// One step of a mission. Each kind of stage has its own class.
struct AbstractMissionStageConfig {
    virtual ~AbstractMissionStageConfig() = default;
    virtual std::string StageName() const { return {}; }  // shown by authoring tools

    MissionPointId PlayerRespawnPoint;  // missing: none
    LocalizationId MainGoalLocalizationId;
    GameObjectAssetId IntroObjectId;  // a cutscene that introduces the stage; missing: none
    LocalizationId IntroTextId;       // its subtitle; missing: none, for example if there is a call over the radio
    std::string MusicTheme;           // from the intro to the stage's end; missing: no change
    bool IsAtLeisure = false;         // the player roams meanwhile: being knocked out isn't a failure

    DESCRIBED(AbstractMissionStageConfig)
};

struct MissionEventsConfig {
    std::vector<MissionActionId> OnPrepare;  // in this order
    std::vector<MissionActionId> OnClear;    // in this order

    DESCRIBED(MissionEventsConfig)
};

class IMissionActionConfig {
public:
    virtual ~IMissionActionConfig() = default;
    virtual std::string Name() const = 0;  // shown by authoring tools
};
struct MissionActionSetConfig {
    OrderedMap<std::string, std::shared_ptr<IMissionActionConfig>> Actions;  // by their ids

    DESCRIBED(MissionActionSetConfig)
};

enum class MissionEntityLifetimeType { DuringGameSession, DuringMission, DuringMissionWithDelay };
DESCRIBE_ENUM(MissionEntityLifetimeType, DuringGameSession, DuringMission, DuringMissionWithDelay)
enum class MissionEntitySpawnType { AnyStage, DefiniteStages };
DESCRIBE_ENUM(MissionEntitySpawnType, AnyStage, DefiniteStages)
struct MissionEntityLifetimeConfig {
    MissionEntityLifetimeType Lifetime = MissionEntityLifetimeType::DuringGameSession;
    MissionEntitySpawnType Spawn = MissionEntitySpawnType::AnyStage;
    std::array<int, 2> AllowedSpawnDuringPhases{};  // first and last stage, for entities with a definite lifetime
    bool operator==(const MissionEntityLifetimeConfig&) const = default;

    DESCRIBED(MissionEntityLifetimeConfig)
};

class IMissionEntityConfig {
public:
    virtual ~IMissionEntityConfig() = default;
    virtual MissionEntityId Id() const = 0;
    virtual void InitializePosition(const IMissionPointProvider& /*pointsProvider*/) {}
};
struct MissionEntityGroupConfig {
    MissionEntityLifetimeConfig Lifetime;
    std::vector<std::shared_ptr<IMissionEntityConfig>> Entities;

    DESCRIBED(MissionEntityGroupConfig)
};
struct MissionEntitySetConfig {
    std::vector<MissionEntityGroupConfig> EntitySet;  // one group for each lifetime

    DESCRIBED(MissionEntitySetConfig)
};

/// A mission's configuration, an asset.
struct MissionConfig : IMissionPointSetProvider {
    game::MissionId MissionId() const { return ConvertId<game::MissionId>(Id); }
    const MissionPositionsSetConfig& GetAllPositions() const override { return Positions; }

    LocalizationId Id;  // the key of its title, which also identifies the mission
    std::vector<std::shared_ptr<AbstractMissionStageConfig>> Stages;
    MissionEventsConfig Events;
    MissionEntitySetConfig Entity;
    MissionPositionsSetConfig Positions;
    MissionActionSetConfig Actions;

    DESCRIBED(MissionConfig)
};

/// A mission as it is offered to the player, with its rewards.
struct MissionDatabaseEntry {
    game::LoopType LoopType = game::LoopType::FirstPassOnly;
    std::vector<std::shared_ptr<IContent>> Reward;
    const game::MissionConfig* MissionConfig = nullptr;
    std::shared_ptr<IConditionConfig> IsAvailableCondition;
    std::shared_ptr<ILaunchMissionMethodConfig> LaunchMethod;

    DESCRIBED(MissionDatabaseEntry)
};

struct MissionPointSetProviderUtility {
    /// Whether a mission has a launch point. `point` is nullptr if that place is unknown.
    static bool TryGetLaunchPoint(const IMissionPointSetProvider& provider, const MissionDatabaseEntry* mission,
                                  const MissionPointConfig*& point);
};

enum class MissionChainType { Infinite, Finite };
DESCRIBE_ENUM(MissionChainType, Infinite, Finite)
struct MissionChainDatabaseEntry {
    MissionChainId ChainId() const { return ConvertId<MissionChainId>(LocalizedChainName); }

    /// number: from 1. Returns nullptr if the chain has no such mission.
    const MissionDatabaseEntry* TryGetMission(int number) const;

    MissionChainType type = MissionChainType::Infinite;
    LocalizationId LocalizedChainName;  // its text also identifies the chain
    std::vector<MissionDatabaseEntry> missions;

    DESCRIBED(MissionChainDatabaseEntry)
};

}  // namespace game
