#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/common/LifetimeScopeBuilder.h"

/// Written next to a service's constructor: how others see it. The installers in game/start/ list these names in order.
///   BINDING(ResourceModel) { builder.Bind<IResourceModel, ResourceModel>(); }
#define BINDING(service)                                                     \
    static void Bind##service(game::LifetimeScopeBuilder&);                  \
    static const game::Binding s_binding##service{#service, &Bind##service}; \
    static void Bind##service([[maybe_unused]] game::LifetimeScopeBuilder& builder)

namespace game {

class Binding {
public:
    using Call = void (*)(LifetimeScopeBuilder& builder);
    Binding(std::string_view service, Call bind);

    static void Install(std::string_view service, LifetimeScopeBuilder& builder);  // an error if there is none

    static std::vector<std::string> Forgotten();  // written, but not listed in any installer
};

}  // namespace game
