/*
 * Attaches the components that adapt one scene object to the current quality level. Shader limits
 * go through a fresh PerformanceDependantRenderer, while limits on levels of detail go through
 * PerformanceDependantLod. The limiter keeps no state per object: it only hands on the services it
 * was built with.
 */
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/common/scene/IDetailLimiter.h"
#include "game/performance/PerformanceDependantRenderer.h"
#include "game/performance/PerformanceDependants.h"

namespace game {
namespace {

class DetailLimiter final : public Implements<IDetailLimiter> {
public:
    DetailLimiter(IPerformanceService* performanceService, IQualitySettingsConfiguration* qualitySettingsConfiguration,
                  IGameFeaturesConfiguration* gameFeaturesConfiguration)
        : _performanceService(performanceService),
          _qualitySettingsConfiguration(qualitySettingsConfiguration),
          _gameFeaturesConfiguration(gameFeaturesConfiguration) {}

    // Adds another component on every call, whereas LimitLods reuses an existing one. Construct
    // gathers the renderers right here, so they must already be in place.
    void LimitShaders(SceneObject& object) override {
        object.Add<PerformanceDependantRenderer>()->Construct(_performanceService, _qualitySettingsConfiguration);
    }
    void LimitLods(SceneObject& object) override {
        PerformanceDependantLod::Prepare(object, _performanceService, _gameFeaturesConfiguration);
    }

private:
    IPerformanceService* _performanceService;
    IQualitySettingsConfiguration* _qualitySettingsConfiguration;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
};

}  // namespace

BINDING(DetailLimiter) { builder.BindInterfacesTo<DetailLimiter>(); }

}  // namespace game
