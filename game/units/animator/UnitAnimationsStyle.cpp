/*
 * Keeps a unit's idle and movement animation ids and hands out its special idles in rotation. The
 * other constructors end in the one that takes a vector, so the special idles are examined in one
 * place.
 */
#include "game/units/animator/UnitAnimationsStyle.h"

#include <algorithm>

#include "engine/base/Random.h"

namespace game {

DESCRIBE(UnitAnimationsStyleConfig, MovementId, BaseIdleId, SpecialIdleId)

UnitAnimationsStyle::UnitAnimationsStyle(const UnitAnimationsStyleConfig& config, UnitAnimationStyleType style)
    : UnitAnimationsStyle(config.BaseIdleId, config.SpecialIdleId, config.MovementId, style) {}

// With idle 5, a set of {5, 5} has no special idle, while {5, 7} has one.
UnitAnimationsStyle::UnitAnimationsStyle(int idle, std::vector<int> specialIdle, int moveStyle,
                                         UnitAnimationStyleType styleType)
    : _specialIdleSet(std::move(specialIdle)),
      _idle(idle),
      _moveStyle(moveStyle),
      _styleType(styleType),
      _hasSpecialIdle(
          std::any_of(_specialIdleSet.begin(), _specialIdleSet.end(), [idle](int id) { return id != idle; })),
      _currentSpecialIdleIndex(Random::Range(0, static_cast<int>(_specialIdleSet.size()))) {}

UnitAnimationsStyle::UnitAnimationsStyle(int idle, int specialIdle, int moveStyle, UnitAnimationStyleType styleType)
    : UnitAnimationsStyle(idle, std::vector<int>{specialIdle}, moveStyle, styleType) {}

int UnitAnimationsStyle::SpecialIdle() {
    if (_specialIdleSet.empty()) return _idle;
    int id = _specialIdleSet[_currentSpecialIdleIndex];
    // Wraps round: with three ids, index 2 is followed by (2 + 1) % 3 = 0. An empty set has
    // returned already, so the divisor isn't zero.
    _currentSpecialIdleIndex = (_currentSpecialIdleIndex + 1) % _specialIdleSet.size();
    return id;
}

}  // namespace game
