#include "game/activities/roosters/RoosterAI.h"

#include "engine/scene/SceneObject.h"
#include "game/activities/roosters/RoosterObject.h"
#include "game/common/random/IRandomService.h"
#include "game/common/random/RandomServiceProvider.h"

namespace game {

DESCRIBE(RoosterAI, rooster)

namespace {

bool Draw(int percent) { return RandomServiceProvider::GetDefault()->Range(0, 100) <= percent; }

}  // namespace

void RoosterAI::OnCreated() {
    if (rooster == nullptr) rooster = Object().Get<RoosterObject>();
    rooster->OnHit().Add({this, &RoosterAI::TryDodge});
}

bool RoosterAI::CanAttack() const {
    const RoosterAttack& attack = *rooster->AttackSkill();
    return attack.IsNeedDistance() && !_retreat.IsRunning() && !attack.IsOnCooldown();
}

void RoosterAI::Execute() {
    if (!_isEnemy || rooster->IsDead()) return;
    if (!CanAttack()) {
        rooster->Walk(_retreat.IsRunning() || rooster->IsDebuffed() ? -1 : 1);
    } else if (Draw(rooster->AttackSkill()->AttackChance())) {
        rooster->Attack();
    } else {
        _retreat.Start(1);
    }
}

void RoosterAI::TryDodge() {
    if (_isEnemy && !rooster->AttackSkill()->IsOnCooldown() && Draw(rooster->DodgeSkill()->DodgeChance())) {
        rooster->Dodge();
    }
}

}  // namespace game
