/*
 * Joins the saved record of one outpost, shared with its other holders, to the read-only
 * configuration of the same outpost.
 */
#pragma once
#include <memory>
#include <span>

#include "game/common/Ids.h"
#include "game/metagame/core/OutpostStatus.h"

namespace game {

class IContent;
class IOutpostConfiguration;
struct OutpostState;

/// An outpost that the player has found. Wraps its saved record.
class Outpost {
public:
    // The configuration is dereferenced here, so it must not be null.
    Outpost(OutpostId id, const IOutpostConfiguration* configuration, std::shared_ptr<OutpostState> state);

    OutpostId ID() const { return _id; }
    const std::shared_ptr<OutpostState>& State() const { return _state; }
    OutpostStatus Status() const;
    void SetStatus(OutpostStatus status);
    std::span<const std::shared_ptr<IContent>> GetReward() const;

private:
    OutpostId _id;
    // Not owned: the configuration must outlive this object.
    const IOutpostConfiguration& _configuration;
    std::shared_ptr<OutpostState> _state;
};

}  // namespace game
