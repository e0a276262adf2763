#include "game/Services/NativeServicesInitializer.h"

#include "game/Analytic/TechFunnelLogger.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/AdsService/IAdsService.h"

namespace game {

BINDING(NativeServicesInitializer) { builder.BindInterfacesTo<NativeServicesInitializer>(); }

void NativeServicesInitializer::InitializeServices() {
    TechFunnelLogger::WriteEventOnes("InitializeAdService.Begin");
    _adsService->Initialize(nullptr);
    TechFunnelLogger::WriteEventOnes("InitializeAdService.End");
}

}  // namespace game
