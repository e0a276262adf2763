#pragma once
#include <memory>
#include <vector>

#include "game/world/loot/UnitDropConfig.h"

namespace game {

/// The weight is authored as a share; draws use whole hundredths.
class AbstractDropItem : public IDropItem {
public:
    int Weight() const override { return static_cast<int>(weight * 100); }
    std::span<const DropConfig> Drop() const override { return drop; }
    const IUnitCondition* BlockDropCondition() const override { return blockDropCondition.get(); }
    void Initialize(IUnit* /*unit*/) override {}

    float weight = 0;
    std::vector<DropConfig> drop;                        // one of these is dropped
    std::shared_ptr<IUnitCondition> blockDropCondition;  // may be missing

protected:
    template <class Kind> std::shared_ptr<IDropItem> CloneAs() const {
        auto clone = std::make_shared<Kind>();
        clone->weight = static_cast<float>(Weight()) / 100;
        clone->blockDropCondition = blockDropCondition;
        for (const DropConfig& config : drop) clone->drop.push_back(config.Clone());
        return clone;
    }

    DESCRIBED(AbstractDropItem)
};

struct CashDropItem final : AbstractDropItem {
    std::shared_ptr<IDropItem> Clone() const override { return CloneAs<CashDropItem>(); }
    DESCRIBED(CashDropItem)
};
struct HealDropItem final : AbstractDropItem {
    std::shared_ptr<IDropItem> Clone() const override { return CloneAs<HealDropItem>(); }
    DESCRIBED(HealDropItem)
};
/// Drops the weapon the unit is holding, with one full clip. Only for armed units.
struct WeaponDropItem final : AbstractDropItem {
    std::shared_ptr<IDropItem> Clone() const override;
    void Initialize(IUnit* unit) override;

    std::string dropContainerID;

    DESCRIBED(WeaponDropItem)
};
/// A drop without contents.
struct EmptyDropItem final : AbstractDropItem {
    std::shared_ptr<IDropItem> Clone() const override { return CloneAs<EmptyDropItem>(); }
    DESCRIBED(EmptyDropItem)
};

}  // namespace game
