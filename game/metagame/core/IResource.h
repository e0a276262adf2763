#pragma once
#include <string>

#include "game/metagame/core/IMatchable.h"

namespace game {

/// Something that the player has an amount of: cash, tokens, parts of a character.
class IResource : public IMatchable<IResource>, public ICloneable<IResource> {
public:
    virtual int Amount() const = 0;
    virtual std::string ToString() const = 0;
};

}  // namespace game
