#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IUnit;

/// Whose turn it is among all who fight the same person with bare hands: a few may strike at once, one begins after the
/// other, and each comes from a side of his own. Whoever has no turn waits on a ring around him.
class AttackTurn {
public:
    explicit AttackTurn(IUnit* owner);
    ~AttackTurn();
    AttackTurn(const AttackTurn&) = delete;
    AttackTurn& operator=(const AttackTurn&) = delete;

    void Join(IUnit* target);  // waits for a turn against him
    /// Nobody else begins for the given time. Who strikes back needn't have rested.
    bool TryTake(int attackersAtOnce, float pause, bool strikesBack);
    void GiveBack(float rest);  // the next one comes after that time at the earliest
    /// The way round the target on a ring of that radius, away from fellows and from the hero's back. Up to 1 long.
    Vector2 WayOnRing(float radius);

private:
    static std::vector<AttackTurn*>& All();
    bool IsFellow(const AttackTurn& other) const;  // fights the same one, and can
    bool IsCovered() const;                        // a fellow stands in his way
    Vector2 FromTarget() const;

    Ref<IUnit> _owner, _target;
    bool _isTaken = false;
    float _restsUntil = 0;       // game time, s
    float _othersWaitUntil = 0;  // game time, s
    float _side = 1;             // 1 or -1: the way round on which he strolls
    float _turnsRoundAt = 0;     // game time, s
};

}  // namespace game
