#include "engine/container/Implements.h"
#include "game/camera/ICameraSensitivityService.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class CameraSensitivityService final : public Implements<ICameraSensitivityService> {
public:
    float SensitivityFactor() const override { return _sensitivityFactor; }
    void SetSensitivityFactor(float sensitivityFactor) override { _sensitivityFactor = sensitivityFactor; }

private:
    float _sensitivityFactor = 1;
};

}  // namespace

BINDING(CameraSensitivityService) { builder.BindInterfacesTo<CameraSensitivityService>(); }

}  // namespace game
