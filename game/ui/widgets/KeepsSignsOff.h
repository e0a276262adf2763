#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;

/// The box of a message or another element that signs and buttons over things in the world must not cover, nor vanish
/// behind.
class KeepsSignsOff : public Component {
public:
    /// Adds all that are shown, in this node's space, with this much room all round.
    static void AddBoxes(const UiTransform& space, float room, std::vector<Rect>& boxes);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    DESCRIBED(KeepsSignsOff)
};

}  // namespace game
