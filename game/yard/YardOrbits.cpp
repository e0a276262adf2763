// A camera that circles the hero on three rings, instead of the one behind him.
#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/ThirdPersonCamera.h"
#include "game/camera/ThirdPersonCameraConfig.h"
#include "game/camera/ThirdPersonCameraUtility.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/yard/YardNode.h"

namespace game {
namespace {

/// While it is on, the rings widen until they match Wide.
class YardOrbits : public Component {
public:
    // Has to be called before the component is enabled, because OnEnabled goes through the
    // provider to reach the hero.
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }
    // Needs OnEnabled to have run once; until then the pointer is null.
    ThirdPersonCamera& Camera() const { return *_camera; }

protected:
    void OnEnabled() override {
        _camera = Object().Get<ThirdPersonCamera>();
        // The camera gets the address of the same Rings object that OnUpdate changes in place.
        _camera->SetConfig(&Rings);
        _camera->SetFollowTarget(_playerProvider->Player()->Body()->Transform());
    }
    void OnUpdate() override {
        constexpr float Speed = 2;  // m/s
        ThirdPersonCameraUtility::MoveTowards(Rings, Wide, Speed * Clock::Delta());
    }

private:
    // Nothing here sets Rings back, so after a pause the widening goes on from the size already
    // reached.
    ThirdPersonCameraConfig Rings, Wide;
    IPlayerProvider* _playerProvider = nullptr;
    ThirdPersonCamera* _camera = nullptr;

    DESCRIBED(YardOrbits)
};
DESCRIBE(YardOrbits, Rings, Wide)

Task<> TurnTo(ScriptArguments arguments) {
    const auto* orbits = Scene::FindFirst<YardOrbits>();
    if (orbits == nullptr) throw InvalidOperationError("The camera on rings is off");
    Transform& target = YardNode(arguments.Text(0));
    Vector3 way = target.Position() - orbits->Camera().FollowedTarget()->Position();
    // Dropping the height before normalizing keeps the direction level: an offset of (3, 5, 4)
    // becomes (3, 0, 4) and then (0.6, 0, 0.8).
    way.y = 0;
    orbits->Camera().MoveTargetToFrame(&target, Normalized(way), 0.5f);
    co_return;
}
// Tests one point, the object's position, so a thing hidden behind another still counts as seen.
// An object without a renderer goes by its position alone.
bool IsSeen(IObjectResolver&, std::string_view name) {
    const auto* renderer = YardNode(name).Object().Get<Renderer>();
    if (renderer != nullptr && !renderer->IsEnabled()) return false;
    const Vector3 at = Camera::Main()->WorldToScreen(YardNode(name).Position());
    // The depth must be positive because a point behind the camera can also project into the
    // picture. The far borders are exclusive: at a width of 1920, x = 1919.5 passes and 1920
    // doesn't.
    return at.z > 0 && at.x >= 0 && at.y >= 0 && at.x < static_cast<float>(Screen::Width()) &&
           at.y < static_cast<float>(Screen::Height());
}

const ScriptStep s_turn{"yardTurnTo", "THING", "turns the yard's orbiting camera to a thing", &TurnTo};
const Query s_seen{"yardSees", "whether a thing in the yard is in the picture", &IsSeen};

}  // namespace
}  // namespace game
