#pragma once
#include "game/common/Ids.h"

namespace game {

class IGameConfiguration {
public:
    virtual ~IGameConfiguration() = default;
    virtual ContentPackId GetInitialContentPack() const = 0;  // what a new game starts with
};

}  // namespace game
