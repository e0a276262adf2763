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

/// One stage of a mission; each kind of stage has its own class.
struct AbstractMissionStageConfig {
    virtual ~AbstractMissionStageConfig() = default;
    virtual std::string StageName() const { return {}; }  // shown in authoring tools

    MissionPointId PlayerRespawnPoint;  // missing: none
    LocalizationId MainGoalLocalizationId;
    GameObjectAssetId IntroObjectId;  // a cutscene before the stage that shows who is there; missing: none
    LocalizationId IntroTextId;       // shown during the intro; missing: no text, such as when there is a radio call
    std::string MusicTheme;           // from the intro to the end; missing: the usual music
    bool IsAtLeisure = false;         // the player roams meanwhile, and being knocked out isn't a failure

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
    virtual std::string Name() const = 0;  // shown in authoring tools
};
struct MissionActionSetConfig {
    OrderedMap<std::string, std::shared_ptr<IMissionActionConfig>> Actions;  // by their ids

    DESCRIBED(MissionActionSetConfig)
};

enum class MissionEntityLifetimeType {
    DuringGameSession,
    DuringMission,
    DuringMissionWithDelay,
    LeftBehind,  // cars: after a win they are part of the traffic
};
DESCRIBE_ENUM(MissionEntityLifetimeType, DuringGameSession, DuringMission, DuringMissionWithDelay, LeftBehind)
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
    std::vector<MissionEntityGroupConfig> EntitySet;  // one group per lifetime

    DESCRIBED(MissionEntitySetConfig)
};

/// A mission's configuration, an asset.
struct MissionConfig : IMissionPointSetProvider {
    game::MissionId MissionId() const { return ConvertId<game::MissionId>(Id); }
    const MissionPositionsSetConfig& GetAllPositions() const override { return Positions; }

    LocalizationId Id;  // the term for its title, which also serves as its name
    std::vector<std::shared_ptr<AbstractMissionStageConfig>> Stages;
    MissionEventsConfig Events;
    MissionEntitySetConfig Entity;
    MissionPositionsSetConfig Positions;
    MissionActionSetConfig Actions;

    DESCRIBED(MissionConfig)
};

/// A mission as offered to the player.
struct MissionDatabaseEntry {
    game::LoopType LoopType = game::LoopType::FirstPassOnly;
    std::vector<std::shared_ptr<IContent>> Reward;
    const game::MissionConfig* MissionConfig = nullptr;
    std::shared_ptr<IConditionConfig> IsAvailableCondition;
    std::shared_ptr<ILaunchMissionMethodConfig> LaunchMethod;

    DESCRIBED(MissionDatabaseEntry)
};

struct MissionPointSetProviderUtility {
    /// Whether the mission starts at a place; `point` is nullptr if the place is unknown.
    static bool TryGetLaunchPoint(const IMissionPointSetProvider& provider, const MissionDatabaseEntry* mission,
                                  const MissionPointConfig*& point);
};

enum class MissionChainType { Infinite, Finite };
DESCRIBE_ENUM(MissionChainType, Infinite, Finite)
struct MissionChainDatabaseEntry {
    MissionChainId ChainId() const { return ConvertId<MissionChainId>(LocalizedChainName); }

    /// Numbers start at 1. nullptr: the chain has no such mission.
    const MissionDatabaseEntry* TryGetMission(int number) const;

    MissionChainType type = MissionChainType::Infinite;
    LocalizationId LocalizedChainName;  // its text also serves as the chain's name
    std::vector<MissionDatabaseEntry> missions;

    DESCRIBED(MissionChainDatabaseEntry)
};

}  // namespace game
