#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// A kind of activity, as shown to the player.
struct ActivityCategory {
    std::string CategoryName;
    engine::Sprite Sprite;
    engine::VideoClip VideoClip;
    std::vector<std::string> ActivityIds;

    DESCRIBED(ActivityCategory)
};
struct NavigationConfig {
    const SceneObject* MissionMarkerLineRenderer = nullptr;
    const SceneObject* PlayerMarkerLineRenderer = nullptr;
    const SceneObject* MissionNavigationOrb = nullptr;  // guides players on foot
    bool IsPlayerMarkerEnabled = false;                 // the one set by tapping the map
    std::vector<std::string> PredefinedActivities;      // offered in this order
    float ActivitySearchRange = 0;                      // m
    float ActivitySearchDelay = 0;
    std::vector<ActivityCategory> Categories;
    int SkipLastVisitedActivityCategoryCount = 0;  // this many recent categories aren't offered again
    float OutpostHideMarkerDistance = 0;           // m; the marker disappears when nearer
    LocalizationId OutpostNameId;

    DESCRIBED(NavigationConfig)
};
class INavigationConfiguration {
public:
    virtual ~INavigationConfiguration() = default;
    virtual const SceneObject* MissionMarkerLineRenderer() const = 0;
    virtual const SceneObject* PlayerMarkerLineRenderer() const = 0;
    virtual const SceneObject* MissionNavigationOrb() const = 0;
    virtual bool IsPlayerMarkerEnabled() const = 0;
    virtual std::span<const std::string> PredefinedActivities() const = 0;
    virtual float ActivitySearchRange() const = 0;
    virtual float ActivitySearchDelay() const = 0;
    virtual int SkipLastVisitedActivityCategoryCount() const = 0;
    virtual float OutpostHideMarkerDistance() const = 0;
    virtual const LocalizationId& OutpostNameId() const = 0;
    virtual const ActivityCategory& GetActivityCategory(const std::string& activityId) const = 0;
};

}  // namespace game
