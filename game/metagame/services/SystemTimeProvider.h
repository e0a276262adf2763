/*
 * Supplies the current UTC time from the system, read afresh on each call.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/core/IDateTimeProvider.h"

namespace game {

class SystemTimeProvider final : public Implements<IDateTimeProvider> {
public:
    DateTime UtcNow() const override { return DateTime::UtcNow(); }
};

}  // namespace game
