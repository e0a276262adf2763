#pragma once
#include <deque>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/units/factory/IUnitPool.h"

namespace game {
using namespace engine;

/// Units that wait to be used again: NPCs in a queue, the player in a place of his own, where he stays while he is in
/// use.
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
