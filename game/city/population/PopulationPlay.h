#pragma once

namespace game {

struct DynamicObjectGroupId;

/// For play scripts: from now on there are this many of the group in the streets, at every quality level. The present
/// ones are removed first.
void KeepAmount(const DynamicObjectGroupId& group, int amount);

}  // namespace game
