#pragma once
#include <memory>

#include "game/metagame/state/ActivityStates.h"

namespace game {

/// How often the player's encounters began and were won, kept in the saved record.
class EncounterProgress {
public:
    explicit EncounterProgress(std::shared_ptr<EncounterProgressState> state) : _state(std::move(state)) {}
    int ActivationId() const { return _state->ActivationAmount; }  // of the latest
    void ActivateEncounter() { ++_state->ActivationAmount; }
    void CompleteEncounter() { ++_state->CompleteAmount; }

private:
    std::shared_ptr<EncounterProgressState> _state;
};

/// Counts the events that happen around the player.
class FreePlayEventsProgress {
public:
    explicit FreePlayEventsProgress(std::shared_ptr<FreePlayEventsProgressState> state) : _state(std::move(state)) {}
    int ActivationId() const { return _state->ActivationAmount; }
    void ActivateFreePlayEvent() { ++_state->ActivationAmount; }
    void CompleteFreePlayEvent() { ++_state->CompleteAmount; }

private:
    std::shared_ptr<FreePlayEventsProgressState> _state;
};

}  // namespace game
