#pragma once
#include "engine/base/Color.h"
#include "game/units/UnitComponent.h"

namespace game {

class NpcController;

/// Draws an NPC's path as lines, for developers.
class NPCMovementPathDrawerComponent : public UnitComponent {
public:
    void Draw() const;  // for this frame

private:
    float pathPointRadius = 0.2f;                   // m
    Color fromColor{1, 1, 0.4f}, toColor{1, 0, 0};  // for the first corner and the last one
    mutable Ref<NpcController> npc;                 // none: the one on this object

    DESCRIBED(NPCMovementPathDrawerComponent)
};

}  // namespace game
