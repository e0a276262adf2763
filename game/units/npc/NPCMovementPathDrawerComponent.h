#pragma once
#include "engine/base/Color.h"
#include "game/units/UnitComponent.h"

namespace game {

class NpcController;

/// Shows developers where an NPC goes, as lines.
class NPCMovementPathDrawerComponent : public UnitComponent {
public:
    void Draw() const;  // for this frame

private:
    float pathPointRadius = 0.2f;                   // m
    Color fromColor{1, 1, 0.4f}, toColor{1, 0, 0};  // of the first corner, and of the last
    mutable Ref<NpcController> npc;                 // left out: the one on this object

    DESCRIBED(NPCMovementPathDrawerComponent)
};

}  // namespace game
