#pragma once
#include <deque>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/units/factory/IUnitPool.h"

namespace game {
using namespace engine;

/// Unused units: NPCs in a queue, and the player in his own place, where he stays even while in use.
class UnitPool final : public Implements<IUnitPool> {
public:
    IUnit* TryRetrieve(bool isPlayer) override;
    void Return(IUnit* unit) override;
    bool Contains(const IUnit* unit) const override;

private:
    std::deque<Ref<IUnit>> _pool;
    Ref<IUnit> _player;
};

}  // namespace game
