#include "game/units/skills/blows/AttackTurn.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/common/CameraUtility.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

constexpr float LineOfAttack = 0.64f;  // cosine of 50°: fellow attackers within this angle are in the way
constexpr float ElbowRoom = 1.8f;      // m between two who are waiting

Vector2 QuarterTurn(Vector2 vector) { return {-vector.y, vector.x}; }

}  // namespace

std::vector<AttackTurn*>& AttackTurn::All() {
    static std::vector<AttackTurn*> all;
    return all;
}
AttackTurn::AttackTurn(IUnit* owner) : _owner(owner) { All().push_back(this); }
AttackTurn::~AttackTurn() { std::erase(All(), this); }

void AttackTurn::Join(IUnit* target) { _target = target; }

bool AttackTurn::HasSameTarget(const AttackTurn& other) const {
    const IUnit* unit = other._owner.Get();
    return &other != this && unit != nullptr && unit->IsExist() && unit->IsActive() && other._target == _target &&
           !unit->State()->IsDead() && !Known::HasAttribute(unit, Known::Dying) &&
           !Known::HasAttribute(unit, Known::Laying);
}

Vector2 AttackTurn::FromTarget() const {
    return OnGround(_owner->Body()->Position()) - OnGround(_target->Body()->Position());
}

bool AttackTurn::IsCovered() const {
    const Vector2 way = FromTarget();
    return std::any_of(All().begin(), All().end(), [&](const AttackTurn* other) {
        if (!HasSameTarget(*other)) return false;
        const Vector2 theirs = other->FromTarget();
        return Length(theirs) < Length(way) - 0.2f && Dot(Normalized(theirs), Normalized(way)) > LineOfAttack;
    });
}

bool AttackTurn::TryTake(int attackersAtOnce, float pause, bool strikesBack) {
    constexpr float Recovers = 0.4f;  // s
    if (_target == nullptr || (!strikesBack && Clock::Time() < _restsUntil)) return false;
    if (UnitUtils::IsDown(*_target)) {
        _restsUntil = Clock::Time() + Recovers;
        return false;
    }
    int taken = 0;
    for (const AttackTurn* other : All()) {
        if (!HasSameTarget(*other)) continue;
        taken += other->_isTaken;
        if (Clock::Time() < other->_othersWaitUntil) return false;
    }
    if (taken >= attackersAtOnce || IsCovered()) return false;
    _isTaken = true;
    _othersWaitUntil = Clock::Time() + pause;
    return true;
}

void AttackTurn::GiveBack(float rest) {
    if (!_isTaken) return;
    _isTaken = false;
    _restsUntil = Clock::Time() + rest;
}

Vector2 AttackTurn::WayOnRing(float radius) {
    if (Clock::Time() >= _turnsRoundAt) {
        _turnsRoundAt = Clock::Time() + RandomUtility::GetRandom(Vector2{1.5f, 4});
        _side = RandomUtility::GetRandom(Vector2{-1, 1}) < 0 ? -1.0f : 1.0f;
    }
    const Vector2 from = FromTarget(), out = Normalized(from), round = QuarterTurn(out);
    float sideways = 0.35f * _side;
    for (const AttackTurn* other : All()) {
        if (!HasSameTarget(*other)) continue;
        const Vector2 apart = from - other->FromTarget();
        const float distance = Length(apart);
        if (distance < ElbowRoom) sideways += (Dot(apart, round) < 0 ? -1.0f : 1.0f) * (1.6f - distance / ElbowRoom);
    }
    if (_target->IsPlayer() && CameraUtility::Main() != nullptr) {
        constexpr float HidesHero = 0.8f;  // cosine between the directions from the hero to him and to the camera
        const Vector2 camera = Normalized(OnGround(CameraUtility::Main()->GetTransform().Position()) -
                                          OnGround(_target->Body()->Position()));
        if (Dot(out, camera) > HidesHero) sideways += Dot(camera, round) > 0 ? -1.2f : 1.2f;
    }
    const float outwards = Clamp((radius - Length(from)) * 2, -1.0f, 1.0f);
    return ClampLength(out * outwards + round * Clamp(sideways, -1.0f, 1.0f), 1);
}

}  // namespace game
