#pragma once

namespace game {

struct DynamicObjectGroupId;

/// For play scripts: so many of this group are in the streets from now on, whatever level of quality comes. Those that
/// are there go first.
void KeepAmount(const DynamicObjectGroupId& group, int amount);

}  // namespace game
