/*
 * Declares the config-backed lookup of item view settings.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/IUnitInventoryViewConfiguration.h"

namespace game {

// GetViewConfig returns a pointer because an item may have no view entry, so callers must check
// for null.
class UnitInventoryViewConfiguration final : public Implements<IUnitInventoryViewConfiguration>, ConfigurationReader {
public:
    explicit UnitInventoryViewConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const UnitInventoryItemViewConfig* GetViewConfig(CustomizationItemId id) const override;
};

}  // namespace game
