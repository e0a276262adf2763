#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/common/LifetimeScopeBuilder.h"

/// Beside a service's constructor: how others see it. The installers hold the order, by this name.
///   BINDING(ResourceModel) { builder.Bind<IResourceModel, ResourceModel>(); }
#define BINDING(service) GAME_BINDING(service, false)
/// In game/StandIns, for a service that is still to come: does nothing, and is no longer used once the real one is
/// there.
///   STAND_IN(CarTrafficService) { builder.Bind<ICarTrafficService, NoCarTraffic>(); }
#define STAND_IN(service) GAME_BINDING(service, true)
#define GAME_BINDING(service, isStandIn)                                                \
    static void Bind##service(game::LifetimeScopeBuilder&);                             \
    static const game::Binding s_binding##service{#service, &Bind##service, isStandIn}; \
    static void Bind##service([[maybe_unused]] game::LifetimeScopeBuilder& builder)

namespace game {

class Binding {
public:
    using Call = void (*)(LifetimeScopeBuilder& builder);
    Binding(std::string_view service, Call bind, bool isStandIn);

    /// Nothing happens when nobody has written the service yet.
    static void Install(std::string_view service, LifetimeScopeBuilder& builder);

    static const std::vector<std::string>& StandIns();  // in use
    static const std::vector<std::string>& Missing();   // asked for by an installer, and not there
    static std::vector<std::string> Forgotten();        // written, but in no installer's order
    static std::vector<std::string> Superfluous();      // stand-ins whose service is there
};

}  // namespace game
