#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"

namespace game {
namespace {

/// Reports to the statistics when the device runs out of memory.
class ApplicationMemoryController final : public Implements<IInitializable> {
public:
    void Initialize() override {
        _lowMemory = Application::OnLowMemory().Subscribe({this, &ApplicationMemoryController::OnLowMemory});
    }

private:
    void OnLowMemory() { Analytics::LowMemoryDetected(); }
    Subscription _lowMemory;
};

}  // namespace

BINDING(ApplicationMemoryController) { builder.BindInterfacesTo<ApplicationMemoryController>(); }

}  // namespace game
