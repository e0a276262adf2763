#include "game/common/tweens/TweenCleaner.h"

#include "engine/tween/Tween.h"

namespace game {

void TweenCleaner::Initialize() { Object().SetName("TweenCleaner"); }
void TweenCleaner::OnDisabled() { Tween::KillAll(); }  // also called before destruction

}  // namespace game
