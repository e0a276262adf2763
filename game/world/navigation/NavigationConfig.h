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

/// Activities of one kind, as a player sees them.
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
    const SceneObject* MissionNavigationOrb = nullptr;  // the guide on foot
    bool IsPlayerMarkerEnabled = false;                 // set by a tap on the map
    std::vector<std::string> PredefinedActivities;      // offered one after the other
    float ActivitySearchRange = 0;                      // m
    float ActivitySearchDelay = 0;
    std::vector<ActivityCategory> Categories;
    int SkipLastVisitedActivityCategoryCount = 0;  // so many are not offered again at once
    float OutpostHideMarkerDistance = 0;           // m; nearer, its marker goes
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
