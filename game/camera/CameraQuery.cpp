// Lets play scripts query the camera and watch over it.
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "engine/base/Geometry.h"
#include "engine/camera/WallAvoidance.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/input/InputAction.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/Physics.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/camera/AbstractCameraManager.h"
#include "game/common/CameraUtility.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// What has happened to the camera since a script started watching.
struct Watch {
    bool IsOn = false;
    int Frames = 0;
    int FramesInside = 0;     // the camera was in a wall or in the ground
    float LargestJump = 0;    // m in one frame, away from the player
    float LastDistance = -1;  // m; below 0: unknown
    int FramesStuck = 0;      // the stick is held, nothing is in the way, yet the player doesn't move
    int FramesPushed = 0;     // since the stick was pushed
    Vector3 LastPlace{0};     // the player's
};
Watch s_watch;
const ResetHook s_reset{[] { s_watch = {}; }};

const Transform* FollowedBy(const AbstractCameraManager* manager) {
    const IThirdPersonCamera* camera = manager == nullptr ? nullptr : manager->GetCamera(manager->CurrentCamera());
    return camera == nullptr ? nullptr : camera->FollowedTarget();
}

/// Whether the camera is in a wall or in the ground. Houses that the player stands in front of don't count, as they
/// aren't drawn from inside.
bool IsInside(Vector3 eye, const Transform* followed, bool drives) {
    const float atHisBack = drives ? 7.5f : 2.1f;  // m
    if (followed != nullptr && Distance(eye, followed->Position()) < atHisBack &&
        WallAvoidance::IsInHouse(eye, followed->Position())) {
        return false;
    }
    constexpr float Radius = 0.05f;
    std::array<Collider*, 8> hits{};
    const int count =
        Physics::OverlapSphere(eye, Radius, MaskOf(Layer::Default, Layer::Environment), hits, Triggers::Ignore);
    // Tree trunks and posts become see-through.
    return std::any_of(hits.begin(), hits.begin() + count,
                       [](const Collider* hit) { return !WallAvoidance::IsSlim(*hit); });
}

/// Whether the hero isn't moving although the stick is held. He gets a moment to start and to turn.
bool IsStuck() {
    constexpr int FramesToStart = 30;
    constexpr float LeastSpeed = 0.5f, Ahead = 0.6f;  // m/s, m
    const std::vector<IPlayerProvider*> providers = Query::Game().ResolveAll<IPlayerProvider>();
    const IUnit* player = providers.empty() ? nullptr : providers.back()->Player();
    const InputAction* move = InputAction::Find("Move");
    if (player == nullptr || player->Body() == nullptr || move == nullptr || Clock::Delta() <= 0) return false;
    const IUnitBody& body = *player->Body();
    const Vector3 way = body.Position() - std::exchange(s_watch.LastPlace, body.Position());
    const bool isPushed = Length(move->Value()) > 0.5f && body.IsGrounded() && !player->State()->InVehicle();
    s_watch.FramesPushed = isPushed ? s_watch.FramesPushed + 1 : 0;
    const float speed = Length(OnGround(way)) / Clock::Delta();
    if (s_watch.FramesPushed < FramesToStart || speed > LeastSpeed) return false;
    const Vector2 wanted = Normalized(player->State()->MoveDirection());
    const Vector3 middle = body.Position() + Vector3{0, body.Height() / 2, 0};
    RayHit hit;
    return wanted != Vector2{0} && Physics::SphereCast(middle, body.Radius(), {wanted.x, 0, wanted.y}, Ahead, ~0u,
                                                       {&hit, 1}, Triggers::Ignore) == 0;
}

const FrameHook s_look{FramePhase::BeforeLayout, [] {
                           const Transform* camera = s_watch.IsOn ? CameraUtility::GetCachedCamera() : nullptr;
                           if (camera == nullptr) return;
                           ++s_watch.Frames;
                           const auto* manager = Scene::FindFirst<AbstractCameraManager>();
                           const Transform* followed = FollowedBy(manager);
                           const bool drives = manager != nullptr && manager->CurrentCamera() == CameraType::Vehicle;
                           if (IsInside(camera->Position(), followed, drives)) ++s_watch.FramesInside;
                           if (IsStuck()) ++s_watch.FramesStuck;
                           const float distance =
                               followed == nullptr ? -1 : Distance(camera->Position(), followed->Position());
                           if (distance >= 0 && s_watch.LastDistance >= 0) {
                               s_watch.LargestJump = std::max(s_watch.LargestJump, distance - s_watch.LastDistance);
                           }
                           s_watch.LastDistance = distance;
                       }};

Task<> WatchCamera(ScriptArguments) {
    s_watch = {};
    s_watch.IsOn = true;
    co_return;
}
const ScriptStep s_begin{"watchCamera", "", "starts counting the camera's jumps for the query camera", &WatchCamera};

/// Some fields are only there once a script watches the camera.
struct CameraAnswer {
    DESCRIBED(CameraAnswer)
    float x = 0, y = 0, z = 0;  // m
    long pitch = 0, yaw = 0;    // degrees; looking down is positive
    std::optional<CameraType> type;
    std::optional<float> fov;       // degrees
    std::optional<float> distance;  // m from its target
    std::optional<int> frames, framesInside, framesStuck;
    std::optional<float> largestJump;  // m
    std::optional<bool> jumped;
};
DESCRIBE(CameraAnswer, x, y, z, pitch, yaw, type, fov, distance, frames, framesInside, framesStuck, largestJump, jumped)

std::optional<CameraAnswer> DescribeCamera(IObjectResolver&, std::string_view) {
    const Transform* camera = CameraUtility::GetCachedCamera();
    if (camera == nullptr) return {};
    const auto* manager = Scene::FindFirst<AbstractCameraManager>();
    const Transform* followed = FollowedBy(manager);
    const Vector3 at = camera->Position(), ahead = camera->Forward();
    CameraAnswer answer{.x = at.x,
                        .y = at.y,
                        .z = at.z,
                        .pitch = std::lround(glm::degrees(std::asin(-ahead.y))),
                        .yaw = std::lround(glm::degrees(std::atan2(ahead.x, ahead.z)))};
    if (manager != nullptr) answer.type = manager->CurrentCamera();
    if (const Camera* main = CameraUtility::Main()) answer.fov = main->FieldOfView;
    if (followed != nullptr) answer.distance = Distance(at, followed->Position());
    if (s_watch.IsOn) {
        answer.frames = s_watch.Frames;
        answer.framesInside = s_watch.FramesInside;
        answer.framesStuck = s_watch.FramesStuck;
        answer.largestJump = s_watch.LargestJump;
        answer.jumped = s_watch.LargestJump > 0.3f;
    }
    return answer;
}
const Query s_camera{"camera", "distance, angles and what hides the hero", &DescribeCamera};

}  // namespace
}  // namespace game
