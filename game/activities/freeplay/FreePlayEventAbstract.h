#pragma once
#include "engine/container/Implements.h"
#include "game/activities/freeplay/IFreePlayEventsSystem.h"

namespace game {

/// The base of free-play events. Their loops notice a changed status, and end.
template <class T> class FreePlayEventAbstract : public Implements<IFreePlayEvent> {
public:
    explicit FreePlayEventAbstract(const T& config) : Config(config) {}
    void ActivityConflictStop() override { Status = FreePlayEventStatus::ActivityConflict; }
    void SafeHouseConflictStop() override { Status = FreePlayEventStatus::SafeHouseConflict; }

protected:
    bool HasConflict() const {
        return Status == FreePlayEventStatus::ActivityConflict || Status == FreePlayEventStatus::SafeHouseConflict;
    }

    const T& Config;
    FreePlayEventStatus Status = FreePlayEventStatus::None;
};

}  // namespace game
