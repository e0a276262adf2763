#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "engine/container/Implements.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/activities/repositioning/PlayerRepositioningConfig.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"

namespace game {
namespace {

class PlayerRepositioningConfiguration final : public Implements<IPlayerRepositioningConfiguration> {
public:
    explicit PlayerRepositioningConfiguration(IConfigProviderService* configProviderService)
        : _config(*configProviderService->Get<PlayerRepositioningConfig>()) {}
    const MissionPointConfig* GetSpawnPoint(const SceneId& sceneId) const override {
        const std::vector<MissionPointId>* points = _config.playerSpawnPointSet.Find(sceneId);
        if (points == nullptr || points->empty()) {
            throw KeyNotFoundError("There is no spawn point for the scene " + sceneId.Text());
        }
        return _config.GetPositionConfig(Random::OneOf(*points));
    }

private:
    const PlayerRepositioningConfig& _config;
};

}  // namespace

BINDING(PlayerRepositioningConfiguration) {
    builder.Bind<IPlayerRepositioningConfiguration, PlayerRepositioningConfiguration>();
}

}  // namespace game
