#include "game/activities/roosters/RoosterSkills.h"

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/activities/roosters/RoosterObject.h"
#include "game/audio/GlobalAudioPlayer.h"

namespace game {
namespace {

constexpr float AttackCooldown = 0.75f;  // s, like the others
constexpr float DebuffCooldown = 5;      // after a blow that was dodged
constexpr float DodgeTime = 1;           // also the time until the next dodge

}  // namespace

RoosterAttack::RoosterAttack(RoosterObject* current, RoosterObject* target, int attackChance, float attackDistance)
    : _currentRooster(current), _targetRooster(target), _attackChance(attackChance), _attackDistance(attackDistance) {
    target->OnHit().Add({this, &RoosterAttack::TryHitTarget});
}

void RoosterAttack::Execute() {
    if (IsOnCooldown() || _currentRooster->IsDead()) return;
    GlobalAudioPlayer::PlaySFXAtPosition("Rooster_Attack", _currentRooster->GetTransform().Position());
    _currentRooster->Play("Attack");
    _cooldown.Start(AttackCooldown);
}

bool RoosterAttack::IsNeedDistance() const {
    return _targetRooster && Distance(_currentRooster->GetTransform().Position(),
                                      _targetRooster->GetTransform().Position()) < _attackDistance;
}

float RoosterAttack::GetNormalizeCooldown() const { return 1 - _cooldown.Left() / AttackCooldown; }

void RoosterAttack::TryHitTarget() {
    if (!_targetRooster->DodgeSkill()->IsActive() || _currentRooster->IsPlayer()) return;
    _currentRooster->Debuff();
    _cooldown.Start(DebuffCooldown);
}

void RoosterDodge::Execute() {
    if (_cooldown.IsRunning()) return;
    _currentRooster->Play("Dodge");
    _active.Start(DodgeTime);
    _cooldown.Start(DodgeTime);
}

}  // namespace game
