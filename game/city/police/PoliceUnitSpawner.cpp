#include <algorithm>
#include <vector>

#include "engine/base/Owned.h"
#include "game/city/police/AbstractPoliceSpawner.h"
#include "game/city/police/PoliceSpawnPoints.h"
#include "game/units/IUnit.h"
#include "game/units/minds/NpcNavmeshUtility.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE_DERIVED(PoliceUnitSpawnerConfig, AbstractPoliceSpawnerConfig, npcSpawnLimit)

namespace {

/// Officers on foot, behind the player. They don't come while he drives fast.
class PoliceUnitSpawner final : public AbstractPoliceSpawner<PoliceUnitSpawnerConfig> {
public:
    using AbstractPoliceSpawner::AbstractPoliceSpawner;
    Task<bool> TrySpawnAsync(CancellationToken) override { co_return TrySpawn(); }

private:
    bool TrySpawn() {
        const IUnit* player = Services.PlayerProvider->Player();
        if (player == nullptr || Missing().Units().IsEmpty()) return false;
        const IVehicle* vehicle = player->State()->CurrentVehicle();
        if (vehicle != nullptr && vehicle->Speed() > Services.Configurations->MinSpeedForSpawnBlockPost()) return false;

        // A copy: each officer that is registered changes what is missing.
        std::vector<PoliceCategoryId> officers;
        const auto limit = static_cast<std::size_t>(std::max(Settings().npcSpawnLimit, 0));
        for (const auto& [category, amount] : Missing().Units().Items()) {
            for (int i = 0; i < amount && officers.size() < limit; ++i) officers.push_back(category);
        }
        std::vector<Vector3> places;
        Services.SpawnPointsProvider->WritePositionsForUnits(places, static_cast<int>(officers.size()));
        for (const PoliceCategoryId& category : officers) {
            if (places.empty()) break;
            const auto place = places.begin() + Random::Range(0, static_cast<int>(places.size()));
            // The free way may end in a house: nobody could get out of there.
            constexpr float SampleRadius = 12;
            SpawnPoliceman(category,
                           NpcNavmeshUtility::TryGetPositionOnWalkableSurface(*place, SampleRadius).value_or(*place));
            places.erase(place);
        }
        return true;
    }
};

}  // namespace

std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceUnitSpawnerConfig> config,
                                            const PoliceSpawnerServices& services) {
    return MakeShared<PoliceUnitSpawner>(std::move(config), services);
}

}  // namespace game
