#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/metagame/core/IMatchable.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitCondition;
class IWorldLootContent;

/// Something to drop. Its weight is authored as a share; draws use whole hundredths.
struct DropConfig {
    int DropChance() const { return static_cast<int>(dropChance * 100); }
    void SetDropChance(int chance) { dropChance = static_cast<float>(chance) / 100; }
    DropConfig Clone() const;

    std::shared_ptr<IWorldLootContent> Content;
    std::string DropContainerID;  // the pool of the pickup
    float dropChance = 0;

    DESCRIBED(DropConfig)
};

/// Something that may drop when a unit dies.
class IDropItem : public ICloneable<IDropItem> {
public:
    virtual int Weight() const = 0;
    virtual std::span<const DropConfig> Drop() const = 0;          // empty: nothing drops
    virtual const IUnitCondition* BlockDropCondition() const = 0;  // may be null
    virtual void Initialize(IUnit* unit) = 0;
};

class IDropConfigurations {
public:
    virtual ~IDropConfigurations() = default;
    virtual int MaxDropItemsAmount() const = 0;
    virtual std::span<const std::shared_ptr<IDropItem>> BaseDrop() const = 0;
    virtual std::span<const WeaponId> NonDroppableWeaponSet() const = 0;
    virtual std::span<const UnitAttribute> IgnoreDropAttributeSet() const = 0;
};

struct UnitDropConfig : IDropConfigurations {
    using Implemented = InterfaceList<IDropConfigurations>;
    int MaxDropItemsAmount() const override { return maxDropItemsAmount; }
    std::span<const std::shared_ptr<IDropItem>> BaseDrop() const override { return baseDrop; }
    std::span<const WeaponId> NonDroppableWeaponSet() const override { return nonDroppableWeaponSet; }
    std::span<const UnitAttribute> IgnoreDropAttributeSet() const override { return ignoreDropAttributeSet; }

    int maxDropItemsAmount = 1;  // per death
    std::vector<std::shared_ptr<IDropItem>> baseDrop;
    std::vector<WeaponId> nonDroppableWeaponSet;
    std::vector<UnitAttribute> ignoreDropAttributeSet;  // units with any of these drop nothing

    DESCRIBED(UnitDropConfig)
};

}  // namespace game
