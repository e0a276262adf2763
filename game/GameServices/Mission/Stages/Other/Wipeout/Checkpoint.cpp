#include "game/GameServices/Mission/Stages/Other/Wipeout/Checkpoint.h"

#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/GameServices/Mission/Configurations/MissionPointConfigUtility.h"
#include "game/GameServices/Mission/Environment/UnitDetection.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace game {

DESCRIBE(Checkpoint, detectNpc, respawnPoint)

MissionPointConfig Checkpoint::CheckpointPosition() const {
    return MissionPointConfigUtility::Convert(*CheckpointTransform());
}

bool Checkpoint::CanDetectTeam(const IUnit* unit) const { return unit != nullptr && (detectNpc || unit->IsPlayer()); }

void Checkpoint::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (_isTriggered) return;
    auto* unit = other.Object().Get<IUnit>();
    if (!CanDetectTeam(unit)) unit = UnitDetection::FindByLimb(other);
    if (!CanDetectTeam(unit)) return;
    _isTriggered = true;
    _onTriggerCheckpoint(this, unit);
}

Task<> Checkpoint::ResetTriggerInNextFixedUpdate() {
    co_await AfterPhysicsStep{};
    _isTriggered = false;
}

}  // namespace game
