#pragma once

namespace engine {
class ContainerBuilder;
}

namespace game {

/// Declares the game's signals; no others can be fired.
struct SignalsBindingUtility {
    static void DeclareSignals(engine::ContainerBuilder& builder);
};

}  // namespace game
