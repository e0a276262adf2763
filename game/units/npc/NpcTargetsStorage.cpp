#include <algorithm>
#include <vector>

#include "engine/container/Implements.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/units/npc/INpcProvider.h"

namespace game {
namespace {

class NpcTargetsStorage final : public Implements<INpcTargetsStorage> {
public:
    std::span<IUnit* const> Targets() const override { return _targets; }
    Event<IUnit*>& OnTargetRemove() override { return _onTargetRemove; }
    Event<IUnit*>& OnTargetAdd() override { return _onTargetAdd; }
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
    void Clear() override { _targets.clear(); }

private:
    std::vector<IUnit*> _targets;
    Event<IUnit*> _onTargetRemove, _onTargetAdd;
};

}  // namespace

BINDING(NpcTargetsStorage) { builder.Bind<INpcTargetsStorage, NpcTargetsStorage>(); }

}  // namespace game
