#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/clothes/IUnitInventoryViewConfiguration.h"
#include "game/metagame/configuration/ConfigurationReader.h"

namespace game {

class UnitInventoryViewConfiguration final : public Implements<IUnitInventoryViewConfiguration>, ConfigurationReader {
public:
    explicit UnitInventoryViewConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const UnitInventoryItemViewConfig* GetViewConfig(CustomizationItemId id) const override;
};

}  // namespace game
