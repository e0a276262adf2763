/*
 * Describes the configured outposts: their ids, the status they start with and the reward of each
 * one.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/core/OutpostStatus.h"

namespace game {
using namespace engine;

class IContent;

class IOutpostConfiguration {
public:
    virtual ~IOutpostConfiguration() = default;
    // A view, not a copy: it is valid only as long as the configuration keeps its list.
    virtual std::span<const std::shared_ptr<IContent>> Reward() const = 0;
};
class IOutpostConfigurationSet {
public:
    virtual ~IOutpostConfigurationSet() = default;
    virtual std::vector<OutpostId> Outposts() const = 0;
    virtual OutpostStatus DefaultStatus() const = 0;
    // Ask IsExist first if the id may be unknown.
    virtual const IOutpostConfiguration* Get(const OutpostId& id) const = 0;  // an error when there is none
    virtual bool IsExist(const OutpostId& id) const = 0;
};

}  // namespace game
