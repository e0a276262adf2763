#pragma once

namespace game {

class IContent;

/// The value of a grant in cash; false and 0 if it isn't cash.
class IContentConverter {
public:
    virtual ~IContentConverter() = default;
    virtual bool TryToCash(const IContent* content, int& amount) const = 0;
    virtual bool TryToSafeCash(const IContent* content, int& amount) const = 0;
};

}  // namespace game
