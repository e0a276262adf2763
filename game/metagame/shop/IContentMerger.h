#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;

class IContentMerger {
public:
    virtual ~IContentMerger() = default;
    /// Adds up each kind of money where it first occurs; the rest stays as it is. Merged entries leave the given list.
    virtual std::vector<std::shared_ptr<IContent>> Combine(std::vector<std::shared_ptr<IContent>>& contentSet) = 0;
};

}  // namespace game
