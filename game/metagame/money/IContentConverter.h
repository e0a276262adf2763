#pragma once

namespace game {

class IContent;

/// What a grant is worth in cash; false and 0 when it is no cash.
class IContentConverter {
public:
    virtual ~IContentConverter() = default;
    virtual bool TryToCash(const IContent* content, int& amount) const = 0;
    virtual bool TryToSafeCash(const IContent* content, int& amount) const = 0;
};

}  // namespace game
