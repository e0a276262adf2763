#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/clothes/IDefaultUnitInventoryConfiguration.h"
#include "game/metagame/configuration/ConfigurationReader.h"

namespace game {

class DefaultUnitInventoryConfiguration final : public Implements<IDefaultUnitInventoryConfiguration>,
                                                ConfigurationReader {
public:
    explicit DefaultUnitInventoryConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultItems() const override;
};

}  // namespace game
