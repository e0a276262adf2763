#pragma once

namespace game {

struct DynamicObjectGroupId;

/// For play scripts: keeps this number of the group in the streets from now on, whatever the quality level. Those
/// already there are removed first.
void KeepAmount(const DynamicObjectGroupId& group, int amount);

}  // namespace game
