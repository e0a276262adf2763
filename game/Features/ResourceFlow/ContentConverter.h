#pragma once
#include "game/Features/ResourceFlow/IContentConverter.h"

namespace game {

class ContentConverter final : public IContentConverter {
public:
    bool TryToCash(const IContent* content, int& amount) const override;
    bool TryToSafeCash(const IContent* content, int& amount) const override;
};

}  // namespace game
