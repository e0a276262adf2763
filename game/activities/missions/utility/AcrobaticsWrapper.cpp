#include "game/activities/missions/utility/AcrobaticsWrapper.h"

#include "game/common/AssertUtils.h"
#include "game/units/acrobatics/AcrobaticsConfigs.h"

namespace game {

AcrobaticsWrapper::AcrobaticsWrapper(IAcrobatics* acrobatics)
    : _acrobatics(AssertUtils::NotNull(acrobatics, "acrobatics")),
      _isActivePullUp(acrobatics->Config()->PullUpConfig().isActive),
      _isActiveJumpOver(acrobatics->Config()->JumpOverObstacleConfig().isActive) {}

void AcrobaticsWrapper::SetAcrobatic(bool isActivePullUp, bool isActiveJumpOver) {
    _acrobatics.Config()->PullUpConfig().isActive = isActivePullUp;
    _acrobatics.Config()->JumpOverObstacleConfig().isActive = isActiveJumpOver;
}

}  // namespace game
