/*
 * Declares the converter from content to cash amounts; it has no fields, so calls don't affect
 * each other.
 */
#pragma once
#include "game/metagame/money/IContentConverter.h"

namespace game {

class ContentConverter final : public IContentConverter {
public:
    bool TryToCash(const IContent* content, int& amount) const override;
    bool TryToSafeCash(const IContent* content, int& amount) const override;
};

}  // namespace game
