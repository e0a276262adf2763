#include "game/activities/missions/stages/wipeout/Checkpoint.h"

#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/configurations/MissionPointConfigUtility.h"
#include "game/activities/missions/environment/UnitDetection.h"
#include "game/units/IUnit.h"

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
