/*
 * Pairs a read side, whose flags can be observed, with a write side that sets them. There is one
 * flag for each kind of activity, and each is set separately.
 */
#pragma once
#include <optional>

#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

/// What is going on in the city.
class IGlobalActivitiesProvider {
public:
    virtual ~IGlobalActivitiesProvider() = default;
    virtual IReadOnlyReactiveProperty<bool>& IsMissionRunning() = 0;
    virtual IReadOnlyReactiveProperty<bool>& IsEncounterRunning() = 0;
    virtual IReadOnlyReactiveProperty<std::optional<bool>>& IsChallengeRunning() = 0;  // empty until it is first set
    virtual IReadOnlyReactiveProperty<bool>& IsFreePlayEventRunning() = 0;
};
class IGlobalActivitiesStorage {
public:
    virtual ~IGlobalActivitiesStorage() = default;
    virtual void SetMissionState(bool isRunning) = 0;
    virtual void SetEncounterState(bool isRunning) = 0;
    // Takes a plain bool, so once set, the challenge flag can't be made empty again through this
    // interface.
    virtual void SetChallengeState(bool isRunning) = 0;
    virtual void SetFreePlayEventState(bool isRunning) = 0;
};

}  // namespace game
