/*
 * Holds the list of targets and announces its changes, and remembers one unit that is spared for
 * now. Spare marks the NPCs active at that moment, and IsSpared needs both the remembered unit and
 * the asking NPC's mark. The truce has no timer: it is only checked, and ended, when somebody
 * calls IsSpared.
 */
#include <algorithm>
#include <array>
#include <glm/geometric.hpp>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

const UnitAttribute SparesPlayer{"SparesPlayer"};  // lost when the unit is reused for somebody else

class NpcTargetsStorage final : public Implements<INpcTargetsStorage> {
public:
    explicit NpcTargetsStorage(INpcProvider* npcProvider) : _npcProvider(npcProvider) {}
    std::span<IUnit* const> Targets() const override { return _targets; }
    Event<IUnit*>& OnTargetRemove() override { return _onTargetRemove; }
    Event<IUnit*>& OnTargetAdd() override { return _onTargetAdd; }
    // The event is raised even if the unit was already a target, so listeners may hear of it
    // twice. Remove likewise reports units that weren't in the list.
    void Add(IUnit* unit) override {
        AssertUtils::NotNull(unit, "unit");
        if (std::find(_targets.begin(), _targets.end(), unit) == _targets.end()) _targets.push_back(unit);
        _onTargetAdd(unit);
    }
    void Remove(IUnit* unit) override {
        AssertUtils::NotNull(unit, "unit");
        std::erase(_targets, unit);
        _onTargetRemove(unit);
    }
    // Raises no OnTargetRemove for the units it drops.
    void Clear() override { _targets.clear(); }
    // Replaces any unit spared before. NPCs activated later don't get the mark, so they don't
    // spare him.
    void Spare(IUnit* unit) override {
        _spared = unit;
        _sparedAt = unit->Body()->Position();
        for (const NpcController* npc : _npcProvider->ActiveNPC().Items()) {
            npc->Unit()->State()->Attributes()->TryApply(SparesPlayer);
        }
    }
    bool IsSpared(const IUnit* unit, const IUnit& by) override {
        constexpr float WalksOff = 6;  // m
        if (_spared == nullptr || _spared != unit) return false;
        const bool fights = unit->State()->Attributes()->HasAny(
            std::array{UnitAttributesUtility::UsingSkill, UnitAttributesUtility::IsAiming});
        // Ends the truce for everybody, whoever asks: at 6.5 m from where it began it is over, and
        // walking back doesn't restore it.
        if (fights || glm::distance(unit->Body()->Position(), _sparedAt) > WalksOff) _spared = nullptr;
        return _spared != nullptr && by.State()->Attributes()->Has(SparesPlayer);
    }

private:
    INpcProvider* _npcProvider;
    std::vector<IUnit*> _targets;
    Ref<IUnit> _spared;
    Vector3 _sparedAt{0};
    Event<IUnit*> _onTargetRemove, _onTargetAdd;
};

}  // namespace

BINDING(NpcTargetsStorage) { builder.Bind<INpcTargetsStorage, NpcTargetsStorage>(); }

}  // namespace game
