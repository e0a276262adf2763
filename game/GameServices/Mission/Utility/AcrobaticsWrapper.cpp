#include "game/GameServices/Mission/Utility/AcrobaticsWrapper.h"

#include "game/Units/CoreUnit/Acrobatics/AcrobaticsConfigs.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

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
