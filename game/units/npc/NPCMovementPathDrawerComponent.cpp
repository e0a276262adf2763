#include "game/units/npc/NPCMovementPathDrawerComponent.h"

#include <algorithm>

#include "engine/base/Gradient.h"
#include "engine/render/DebugDraw.h"
#include "engine/scene/SceneObject.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"

namespace game {

DESCRIBE_DERIVED(NPCMovementPathDrawerComponent, UnitComponent, pathPointRadius, fromColor, toColor, npc)

void NPCMovementPathDrawerComponent::Draw() const {
    constexpr Color Green{0, 1, 0};
    if (!npc) npc = Object().Get<NpcController>();
    if (!npc) return;
    const INpcMovement& movement = npc->Movement();
    if (movement.Path().empty()) return;
    DebugDraw::Sphere(movement.Destination(), pathPointRadius, Green);
    Vector3 last = GetTransform().Position();
    const auto steps = static_cast<float>(std::max<std::size_t>(movement.Path().size() - 1, 1));
    float step = 0;
    for (const Vector3 corner : movement.Path()) {
        const Color color = Lerp(fromColor, toColor, step++ / steps);
        DebugDraw::Sphere(corner, pathPointRadius, color);
        DebugDraw::Line(last, corner, color);
        last = corner;
    }
}

}  // namespace game
