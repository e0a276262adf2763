#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class IUnit;

/// A volume that reports a unit once, until it is armed again.
class Checkpoint : public Component {
public:
    Event<Checkpoint*, IUnit*>& OnTriggerCheckpoint() { return _onTriggerCheckpoint; }
    MissionPointConfig CheckpointPosition() const;
    Transform* CheckpointTransform() const { return respawnPoint ? respawnPoint.Get() : &GetTransform(); }
    Task<> ResetTriggerInNextFixedUpdate();

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    bool CanDetectTeam(const IUnit* unit) const;

    bool detectNpc = false;       // false: only the player
    Ref<Transform> respawnPoint;  // missing: the checkpoint's own position
    bool _isTriggered = false;
    Event<Checkpoint*, IUnit*> _onTriggerCheckpoint;

    DESCRIBED(Checkpoint)
};

}  // namespace game
