#include <algorithm>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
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
    const MissionPointConfig* GetSpawnPoint(const SceneId& sceneId, std::optional<Vector3> from) const override {
        const std::vector<MissionPointId>* points = _config.playerSpawnPointSet.Find(sceneId);
        if (points == nullptr || points->empty()) {
            throw KeyNotFoundError("There is no spawn point for the scene " + sceneId.Text());
        }
        std::vector<const MissionPointConfig*> places;
        for (const MissionPointId& id : *points) places.push_back(_config.GetPositionConfig(id));
        if (!from) return places.front();
        return *std::ranges::min_element(places, {}, [from](const MissionPointConfig* place) {
            return place == nullptr ? std::numeric_limits<float>::max() : SquaredLength(place->Position() - *from);
        });
    }

private:
    const PlayerRepositioningConfig& _config;
};

}  // namespace

BINDING(PlayerRepositioningConfiguration) {
    builder.Bind<IPlayerRepositioningConfiguration, PlayerRepositioningConfiguration>();
}

}  // namespace game
