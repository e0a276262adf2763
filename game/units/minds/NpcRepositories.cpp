#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/units/minds/IUnitAreaRepository.h"

namespace game {
namespace {

class UnitAreaRepository final : public Implements<IUnitAreaRepository> {
public:
    void ReservePosition(Vector3 position, int memoryHash) override { _reservedAreas[memoryHash] = position; }
    void ReleasePosition(int memoryHash) override { _reservedAreas.Remove(memoryHash); }
    bool CanReservePosition(Vector3 position, int memoryHash) const override {
        constexpr float BaseAreaRadius = 1.5f;  // m
        for (const auto& [owner, area] : _reservedAreas.Items()) {
            if (owner != memoryHash && glm::distance(area, position) < BaseAreaRadius) return false;
        }
        return true;
    }

private:
    OrderedMap<int, Vector3> _reservedAreas;
};

/// Counts attackers, for all NPCs together.
class NpcAttackersRepository final : public Implements<INpcAttackersRepository, INeedInitialize> {
public:
    explicit NpcAttackersRepository(IGameFeaturesConfiguration* gameFeaturesConfiguration)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration) {}
    void Initialize() override { _limit = _gameFeaturesConfiguration->AttackersLimit(); }
    bool TryReserveAttackSlot(IUnit*) override {
        if (_currentAttackersAmount >= _limit) return false;
        ++_currentAttackersAmount;
        return true;
    }
    void ReleaseAttackSlot(IUnit*) override { --_currentAttackersAmount; }

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    int _limit = 0;
    int _currentAttackersAmount = 0;
};

}  // namespace

BINDING(UnitAreaRepository) { builder.BindInterfacesTo<UnitAreaRepository>(); }
BINDING(NpcAttackersRepository) { builder.BindInterfacesTo<NpcAttackersRepository>(); }

}  // namespace game
