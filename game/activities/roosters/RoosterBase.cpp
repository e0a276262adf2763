#include "game/activities/roosters/RoosterBase.h"

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(RoosterBase, animator)

void RoosterBase::SetArena(Vector3 center, float radius) {
    _arenaCenter = center;
    _arenaRadius = radius;
}

void RoosterBase::Move(float xInput) {
    constexpr float DefaultSpeedValue = 2.5f;  // m/s
    const float speed = _isSlow ? DefaultSpeedValue / 2 : DefaultSpeedValue;
    const Vector3 position = GetTransform().Position() + GetTransform().Forward() * (xInput * speed * Clock::Delta());
    if (SquaredLength(position - _arenaCenter) < _arenaRadius * _arenaRadius) GetTransform().SetPosition(position);
    animator->SetBool(NameHash("IsMove"), xInput != 0);
    animator->SetFloat(NameHash("Velocity"), xInput);
}

void RoosterBase::Play(const char* trigger) { animator->SetTrigger(NameHash(trigger)); }

void RoosterBase::Debuff() {
    constexpr float DebuffValue = 3;  // s
    _debuff.Start(DebuffValue);
    _isSlow = true;
    _onDebuff(true);
}

void RoosterBase::OnUpdate() {
    if (!_isSlow || _debuff.IsRunning()) return;
    _isSlow = false;
    _onDebuff(false);
}

}  // namespace game
