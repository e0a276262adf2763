#include <algorithm>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "game/city/police/AbstractPoliceSpawner.h"
#include "game/city/police/PoliceSpawnPoints.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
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

        // A copy, as each registered officer changes what is missing.
        std::vector<PoliceCategoryId> officers;
        const auto limit = static_cast<std::size_t>(std::max(Settings().npcSpawnLimit, 0));
        for (const auto& [category, amount] : Missing().Units().Items()) {
            const int* cars = Missing().Cars().Find(category);  // each needs a driver, or it would never come
            const int onFoot = amount - (cars == nullptr ? 0 : *cars);
            for (int i = 0; i < onFoot && officers.size() < limit; ++i) officers.push_back(category);
        }
        if (officers.empty()) return false;
        std::vector<Vector3> places;
        Services.SpawnPointsProvider->WritePositionsForUnits(places, static_cast<int>(officers.size()));
        bool hasCome = false;
        for (const PoliceCategoryId& category : officers) {
            if (places.empty()) break;
            const auto place = places.begin() + Random::Range(0, static_cast<int>(places.size()));
            // The free line may end in a house, or in a yard without a gate, where nobody could get out.
            constexpr float SampleRadius = 12;
            const auto start = NpcNavmeshUtility::TryGetPositionOnWalkableSurface(*place, SampleRadius);
            places.erase(place);
            if (!start || !HasWay(*start, player->Body()->Position())) continue;
            hasCome |= TryBring([&] { SpawnPoliceman(category, *start); });
        }
        return hasCome;  // otherwise another spawner has its turn
    }
    /// Also true if he is out of reach, on a shed or a kiosk: then an officer gets close to it.
    static bool HasWay(Vector3 from, Vector3 to) {
        constexpr float Beside = 8;  // m: there is no walkable ground below his own car
        const std::optional<Vector3> end = NpcNavmeshUtility::TryGetEndOfWay(from, to, Beside);
        return end && Distance(*end, to) < Beside;
    }
};

}  // namespace

std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceUnitSpawnerConfig> config,
                                            const PoliceSpawnerServices& services) {
    return MakeShared<PoliceUnitSpawner>(std::move(config), services);
}

}  // namespace game
