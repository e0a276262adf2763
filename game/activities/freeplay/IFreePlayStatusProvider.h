#pragma once
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "game/common/Ids.h"
#include "game/metagame/core/MissionType.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

/// Whether the player is roaming the city with nothing else going on.
class IFreePlayStatusProvider {
public:
    virtual ~IFreePlayStatusProvider() = default;
    virtual bool IsFreePlay() const = 0;
    virtual Event<bool>& OnStatusChanged() = 0;
};
class IFreePlayStatusConfiguration {
public:
    virtual ~IFreePlayStatusConfiguration() = default;
    virtual std::span<const UnitAttribute> NotFreePlayUnitAttributes() const = 0;
    virtual std::span<const SceneId> FreePlayScenes() const = 0;
    virtual std::span<const MissionType> NotFreePlayCampaignMissionTypes() const = 0;
    virtual std::span<const std::string> NotFreePlayViews() const = 0;
};

}  // namespace game
