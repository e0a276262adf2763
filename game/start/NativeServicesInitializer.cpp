/*
 * Starts the ads service when InitializeServices is called, between a Begin and an End funnel
 * event: a Begin with no End shows that Initialize did not return normally.
 */
#include "game/start/NativeServicesInitializer.h"

#include "game/common/Binding.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/metagame/services/IAdsService.h"

namespace game {

BINDING(NativeServicesInitializer) { builder.BindInterfacesTo<NativeServicesInitializer>(); }

void NativeServicesInitializer::InitializeServices() {
    TechFunnelLogger::WriteEventOnes("InitializeAdService.Begin");
    _adsService->Initialize(nullptr);
    TechFunnelLogger::WriteEventOnes("InitializeAdService.End");
}

}  // namespace game
