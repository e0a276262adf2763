/*
 * Tells a barrier's material, on each update, where the player is and how near the player is to
 * the barrier's lowest vertices. The start step bakes the mesh once and keeps those vertices in
 * local space; the updates convert them to world space, so the barrier may move. Until a player is
 * found, the material is left untouched.
 */
#include <algorithm>
#include <limits>

#include "engine/base/Ref.h"
#include "engine/render/Mesh.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/Scene.h"
#include "game/units/player/PlayerController.h"

namespace game {

/// A barrier that only becomes visible when the player is close to its foot. Its material receives the distance.
class BarrierController : public Component {
protected:
    void OnStart() override {
        _player = FindPlayer();
        _renderer = Object().Get<ShapeRenderer>();
        float lowest = std::numeric_limits<float>::max();
        const std::vector<Vector3> vertices = Bake(_renderer->Model->Shapes)->Vertices;
        for (Vector3 vertex : vertices) lowest = std::min(lowest, vertex.y);
        for (Vector3 vertex : vertices) {
            // Exact equality works because lowest is a copy of one of these very values; vertices
            // even slightly higher are left out.
            if (vertex.y == lowest) _foot.push_back(vertex);
        }
    }
    void OnUpdate() override {
        if (!_player) _player = FindPlayer();
        if (!_player) return;
        const Vector3 player = _player->Position();
        float closest = std::numeric_limits<float>::max();  // m²
        for (Vector3 vertex : _foot) {
            const Vector3 way = GetTransform().ToWorld(vertex) - player;
            // Height is ignored and the value stays squared: 3 m along x and 4 m along z give 25.
            closest = std::min(closest, way.x * way.x + way.z * way.z);
        }
        Material& look = _renderer->OwnMaterial(0);
        look.SetFloat("_ClosestDistance", closest);
        look.SetVector("_Position", player);
    }

private:
    static Transform* FindPlayer() {
        const auto* player = Scene::FindFirst<PlayerController>();
        return player == nullptr ? nullptr : &player->GetTransform();
    }

    Ref<Transform> _player;
    ShapeRenderer* _renderer = nullptr;
    std::vector<Vector3> _foot;  // its lowest corners

    DESCRIBED(BarrierController)
};
DESCRIBE(BarrierController)

}  // namespace game
