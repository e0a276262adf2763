#pragma once
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IPromoCharactersConfiguration {
public:
    virtual ~IPromoCharactersConfiguration() = default;
    /// Heroes that may be advertised: those whose own clothes have a picture for it.
    virtual std::vector<CharacterId> GetPromoCharacters() const = 0;
};

}  // namespace game
