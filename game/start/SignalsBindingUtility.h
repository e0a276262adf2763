#pragma once

namespace engine {
class ContainerBuilder;
}

namespace game {

/// Only declared signals can be fired.
struct SignalsBindingUtility {
    static void DeclareSignals(engine::ContainerBuilder& builder);
};

}  // namespace game
