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
#include "game/units/IUnit.h"
#include "game/units/UnitStorage.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// Those who have knocked the hero out would only go on.
bool AreFoesNear(Vector3 place) {
    constexpr float Near = 40;  // m
    return std::ranges::any_of(UnitStorage::All(), [place](const IUnit* unit) {
        return unit->IsActive() && !unit->IsPlayer() && !unit->State()->IsDead() && UnitUtils::IsFoeOfHero(*unit) &&
               SquaredLength(unit->Body()->Position() - place) < Near * Near;
    });
}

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
            constexpr float LastResort = 1e8f;  // farther than any place
            if (place == nullptr) return std::numeric_limits<float>::max();
            return SquaredLength(place->Position() - *from) + (AreFoesNear(place->Position()) ? LastResort : 0);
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
