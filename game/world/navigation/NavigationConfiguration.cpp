#include "engine/base/Errors.h"
#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/world/navigation/NavigationConfig.h"

namespace game {
namespace {

class NavigationConfiguration final : public Implements<INavigationConfiguration> {
public:
    explicit NavigationConfiguration(IConfigProviderService* configProviderService)
        : _config(*configProviderService->Get<NavigationConfig>()) {}

    const SceneObject* MissionMarkerLineRenderer() const override { return _config.MissionMarkerLineRenderer; }
    const SceneObject* PlayerMarkerLineRenderer() const override { return _config.PlayerMarkerLineRenderer; }
    const SceneObject* MissionNavigationOrb() const override { return _config.MissionNavigationOrb; }
    bool IsPlayerMarkerEnabled() const override { return _config.IsPlayerMarkerEnabled; }
    std::span<const std::string> PredefinedActivities() const override { return _config.PredefinedActivities; }
    float ActivitySearchRange() const override { return _config.ActivitySearchRange; }
    float ActivitySearchDelay() const override { return _config.ActivitySearchDelay; }
    int SkipLastVisitedActivityCategoryCount() const override { return _config.SkipLastVisitedActivityCategoryCount; }
    float OutpostHideMarkerDistance() const override { return _config.OutpostHideMarkerDistance; }
    const LocalizationId& OutpostNameId() const override { return _config.OutpostNameId; }
    const ActivityCategory& GetActivityCategory(const std::string& activityId) const override {
        if (_activityIdToCategoryMap.Items().empty()) {
            for (const ActivityCategory& category : _config.Categories) {
                for (const std::string& id : category.ActivityIds) {
                    if (_activityIdToCategoryMap.Contains(id)) {
                        throw ArgumentError("The activity " + id + " is in two categories");
                    }
                    _activityIdToCategoryMap[id] = &category;
                }
            }
        }
        const ActivityCategory* const* found = _activityIdToCategoryMap.Find(activityId);
        if (found == nullptr) throw KeyNotFoundError("The activity " + activityId + " has no category");
        return **found;
    }

private:
    const NavigationConfig& _config;
    mutable OrderedMap<std::string, const ActivityCategory*> _activityIdToCategoryMap;
};

}  // namespace

BINDING(NavigationConfiguration) { builder.BindInterfacesTo<NavigationConfiguration>(); }

}  // namespace game
