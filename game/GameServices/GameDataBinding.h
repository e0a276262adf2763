#pragma once

namespace game {

class LifetimeScopeBuilder;

/// The saved game and its configuration: what all of the metagame stands on.
void BindGameData(LifetimeScopeBuilder& builder);

}  // namespace game
