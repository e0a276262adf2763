/*
 * Binds a service that neither spawns nor keeps night butterflies. TrySpawn gives null, and units
 * inserted or removed are ignored.
 */
#include "engine/container/Implements.h"
#include "game/Features/NightButterfly/INightButterflyService.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoNightButterflies final : public Implements<INightButterflyService> {
public:
    IReadOnlyReactiveProperty<int>& HiredAmount() override { return _hiredAmount; }
    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>>) override { return nullptr; }
    void Insert(IUnit*) override {}
    void Remove(IUnit*) override {}

private:
    // No method here writes to it, so the hired amount keeps its first value and Insert does not
    // raise it.
    ReactiveProperty<int> _hiredAmount;
};

}  // namespace

STAND_IN(NightButterflyService) { builder.BindInterfacesTo<NoNightButterflies>(); }

}  // namespace game
