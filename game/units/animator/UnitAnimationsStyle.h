/*
 * Describes one way of standing and moving as animation ids, built from a config or from single
 * values. The ids have no setters; what changes is the place in the rotation of special idles, so
 * callers that share a style also share its turns.
 */
#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class UnitAnimationStyleType { Relax, Battle };
DESCRIBE_ENUM(UnitAnimationStyleType, Relax, Battle)

struct UnitAnimationsStyleConfig {
    int MovementId = 0;
    int BaseIdleId = 0;
    std::vector<int> SpecialIdleId;

    DESCRIBED(UnitAnimationsStyleConfig)
};

/// How a unit stands and moves.
class UnitAnimationsStyle {
public:
    UnitAnimationsStyle(const UnitAnimationsStyleConfig& config, UnitAnimationStyleType style);
    UnitAnimationsStyle(int idle, std::vector<int> specialIdle, int moveStyle, UnitAnimationStyleType styleType);
    UnitAnimationsStyle(int idle, int specialIdle, int moveStyle, UnitAnimationStyleType styleType);

    int Idle() const { return _idle; }
    int MoveStyle() const { return _moveStyle; }
    UnitAnimationStyleType StyleType() const { return _styleType; }
    bool HasSpecialIdle() const { return _hasSpecialIdle; }  // one other than the ordinary idle
    int SpecialIdle();                                       // takes them in turn, starting from a random one

private:
    // Stays above _hasSpecialIdle: members are initialized in this order, and that flag is worked
    // out from the set after the argument has been moved into it.
    std::vector<int> _specialIdleSet;
    int _idle;
    int _moveStyle;
    UnitAnimationStyleType _styleType;
    bool _hasSpecialIdle;
    std::size_t _currentSpecialIdleIndex = 0;
};

}  // namespace game
