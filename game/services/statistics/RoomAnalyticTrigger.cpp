#include <string>

#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/statistics/Analytics.h"
#include "game/units/IUnit.h"

namespace game {

/// Reports once that the player has entered a room.
class RoomAnalyticTrigger : public Component {
protected:
    void OnTriggerEntered(Collider&, Collider& other) override {
        const auto* unit = other.Object().Get<IUnit>();
        if (other.Object().Get<CharacterController>() == nullptr || unit == nullptr || !unit->IsPlayer()) return;
        Analytics::RoomEntered(roomId);
        Object().SetActive(false);
    }

private:
    std::string roomId;

    DESCRIBED(RoomAnalyticTrigger)
};
DESCRIBE(RoomAnalyticTrigger, roomId)

}  // namespace game
