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

/// What a mission is made of, step by step; one class for each kind of stage.
struct AbstractMissionStageConfig {
    virtual ~AbstractMissionStageConfig() = default;
    virtual std::string StageName() const { return {}; }  // what authoring tools show of it

    MissionPointId PlayerRespawnPoint;  // missing: none
    LocalizationId MainGoalLocalizationId;
    GameObjectAssetId IntroObjectId;  // a cutscene that shows who is there before the stage begins; missing: none
    LocalizationId IntroTextId;       // told meanwhile; missing: nothing is, as where the radio speaks
    std::string MusicTheme;           // from its intro to its end; missing: what plays anyway
    bool IsAtLeisure = false;         // he roams meanwhile: to be knocked out then is no failure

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
    virtual std::string Name() const = 0;  // what authoring tools show of it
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
    std::array<int, 2> AllowedSpawnDuringPhases{};  // first and last stage, for definite ones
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

/// A mission: an authored asset.
struct MissionConfig : IMissionPointSetProvider {
    game::MissionId MissionId() const { return ConvertId<game::MissionId>(Id); }
    const MissionPositionsSetConfig& GetAllPositions() const override { return Positions; }

    LocalizationId Id;  // the term of its title, which also names it
    std::vector<std::shared_ptr<AbstractMissionStageConfig>> Stages;
    MissionEventsConfig Events;
    MissionEntitySetConfig Entity;
    MissionPositionsSetConfig Positions;
    MissionActionSetConfig Actions;

    DESCRIBED(MissionConfig)
};

/// A mission as it is offered to the player.
struct MissionDatabaseEntry {
    game::LoopType LoopType = game::LoopType::FirstPassOnly;
    std::vector<std::shared_ptr<IContent>> Reward;
    const game::MissionConfig* MissionConfig = nullptr;
    std::shared_ptr<IConditionConfig> IsAvailableCondition;
    std::shared_ptr<ILaunchMissionMethodConfig> LaunchMethod;

    DESCRIBED(MissionDatabaseEntry)
};

struct MissionPointSetProviderUtility {
    /// Whether a mission begins at a place; `point` is nullptr when nobody knows that place.
    static bool TryGetLaunchPoint(const IMissionPointSetProvider& provider, const MissionDatabaseEntry* mission,
                                  const MissionPointConfig*& point);
};

enum class MissionChainType { Infinite, Finite };
DESCRIBE_ENUM(MissionChainType, Infinite, Finite)
struct MissionChainDatabaseEntry {
    MissionChainId ChainId() const { return ConvertId<MissionChainId>(LocalizedChainName); }

    /// From 1. nullptr: the chain has no mission of that number.
    const MissionDatabaseEntry* TryGetMission(int number) const;

    MissionChainType type = MissionChainType::Infinite;
    LocalizationId LocalizedChainName;  // its text also names the chain
    std::vector<MissionDatabaseEntry> missions;

    DESCRIBED(MissionChainDatabaseEntry)
};

}  // namespace game
