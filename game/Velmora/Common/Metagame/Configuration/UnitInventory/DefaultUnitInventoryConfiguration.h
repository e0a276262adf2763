/*
 * Declares the config-backed source of the default unit items.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/IDefaultUnitInventoryConfiguration.h"

namespace game {

// The private ConfigurationReader base supplies the config, while the public interface base is
// what other code is meant to depend on.
class DefaultUnitInventoryConfiguration final : public Implements<IDefaultUnitInventoryConfiguration>,
                                                ConfigurationReader {
public:
    explicit DefaultUnitInventoryConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultItems() const override;
};

}  // namespace game
