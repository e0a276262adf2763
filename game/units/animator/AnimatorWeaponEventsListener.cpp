#include "game/units/animator/AnimatorWeaponEventsListener.h"

#include "game/common/log/DevLogs.h"

namespace game {

DESCRIBE(AnimatorWeaponEventsListener)

void AnimatorWeaponEventsListener::ShootEffects() { DevLogs::LogError("Implement shoot effect execution"); }
void AnimatorWeaponEventsListener::OnAnimationEvent(std::string_view name, std::string_view) {
    if (name == "ShootEffects") ShootEffects();
}

}  // namespace game
