/*
 * Holds the settings for hireable people: the amounts, the unit blueprints to choose from and the
 * interaction they offer. Users see the read-only interface, while the struct behind it has public
 * fields that are listed for the engine by DESCRIBE.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class IInteractionActionConfig;
class IInteractionTriggerConfig;

class INightButterflyConfiguration {
public:
    virtual ~INightButterflyConfiguration() = default;
    virtual int PreferredAmount() const = 0;
    virtual int MaxAmount() const = 0;
    virtual const UnitBlueprintConfig& GetRandomUnit() const = 0;
    // Still owned by the configuration, and null if no trigger has been set.
    virtual const IInteractionTriggerConfig* UnitTriggerConfig() const = 0;
    // A view of the configuration's own vector: it must not be kept beyond the configuration or
    // across a change to that vector.
    virtual std::span<const std::shared_ptr<IInteractionActionConfig>> UnitInteractionActionSet() const = 0;
};
struct NightButterflyConfiguration : INightButterflyConfiguration {
    using Implemented = InterfaceList<INightButterflyConfiguration>;
    int PreferredAmount() const override { return preferredAmount; }
    int MaxAmount() const override { return maxAmount; }
    const UnitBlueprintConfig& GetRandomUnit() const override;
    const IInteractionTriggerConfig* UnitTriggerConfig() const override { return unitTriggerConfig.get(); }
    std::span<const std::shared_ptr<IInteractionActionConfig>> UnitInteractionActionSet() const override {
        return unitInteractionActionSet;
    }

    int preferredAmount = 0;
    int maxAmount = 0;
    std::vector<UnitBlueprintConfig> nightButterflySet;
    // Held through a pointer to the interface, so that different kinds of trigger can be
    // configured.
    std::shared_ptr<IInteractionTriggerConfig> unitTriggerConfig;
    std::vector<std::shared_ptr<IInteractionActionConfig>> unitInteractionActionSet;

    DESCRIBED(NightButterflyConfiguration)
};

}  // namespace game
