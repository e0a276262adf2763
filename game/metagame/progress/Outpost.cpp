/*
 * Reads and writes an outpost's status in its saved record and takes its reward from the
 * configuration, so a status change is in the record at once but reaches storage when the caller
 * saves.
 */
#include "game/metagame/progress/Outpost.h"

#include "game/metagame/progress/IOutpostConfigurationSet.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {

Outpost::Outpost(OutpostId id, const IOutpostConfiguration* configuration, std::shared_ptr<OutpostState> state)
    : _id(id), _configuration(*configuration), _state(std::move(state)) {}

OutpostStatus Outpost::Status() const { return _state->Status; }
void Outpost::SetStatus(OutpostStatus status) { _state->Status = status; }
std::span<const std::shared_ptr<IContent>> Outpost::GetReward() const { return _configuration.Reward(); }

}  // namespace game
