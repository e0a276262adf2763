/*
 * Declares the icon lookup, which reads its tiers through the ConfigurationReader base and adds no
 * fields, so the tiers are looked up on each call.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/money/ICashIconConfiguration.h"

namespace game {

class CashIconConfiguration final : public Implements<ICashIconConfiguration>, ConfigurationReader {
public:
    explicit CashIconConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    SpriteAssetId GetCashIcon(float amount) const override;
};

}  // namespace game
