#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;

class IContentMerger {
public:
    virtual ~IContentMerger() = default;
    /// Each sum of money once, where it came first; the rest as it is. What went into a sum leaves the given list.
    virtual std::vector<std::shared_ptr<IContent>> Combine(std::vector<std::shared_ptr<IContent>>& contentSet) = 0;
};

}  // namespace game
