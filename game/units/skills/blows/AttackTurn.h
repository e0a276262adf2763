#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IUnit;

/// Decides whose turn it is among all who are fist-fighting the same person: only a few can strike at once, each
/// starting at a different time and from a different side. The others wait in a ring around him.
class AttackTurn {
public:
    explicit AttackTurn(IUnit* owner);
    ~AttackTurn();
    AttackTurn(const AttackTurn&) = delete;
    AttackTurn& operator=(const AttackTurn&) = delete;

    void Join(IUnit* target);  // waits for a turn to attack him
    /// Nobody else can start during `pause`. Somebody striking back doesn't need to have rested.
    bool TryTake(int attackersAtOnce, float pause, bool strikesBack);
    void GiveBack(float rest);  // his next turn comes after this time at the earliest
    /// The direction to walk in, to stay on a ring around the target, away from fellow attackers and from the hero's
    /// back. Length at most 1.
    Vector2 WayOnRing(float radius);

private:
    static std::vector<AttackTurn*>& All();
    bool HasSameTarget(const AttackTurn& other) const;  // able to fight, and against the same target
    bool IsCovered() const;                             // a fellow attacker is in his way
    Vector2 FromTarget() const;

    Ref<IUnit> _owner, _target;
    bool _isTaken = false;
    float _restsUntil = 0;       // game time, s
    float _othersWaitUntil = 0;  // game time, s
    float _side = 1;             // 1 or -1: the direction in which he circles
    float _turnsRoundAt = 0;     // game time, s
};

}  // namespace game
