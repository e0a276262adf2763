#pragma once
#include <span>

namespace game {

class IUnit;

class IEnemyProvider {
public:
    virtual ~IEnemyProvider() = default;
    virtual std::span<IUnit* const> EnemyAround() = 0;  // valid until the next call
    virtual void Initialize() = 0;
    virtual void Reset() = 0;
};

}  // namespace game
