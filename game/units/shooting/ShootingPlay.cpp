// Lets play scripts use and query the weapon in the hero's hand.
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "game/common/CameraUtility.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/UnitStorage.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/Hands.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

/// How the view has moved since the last "aim" step ended.
struct Kick {
    float Largest = 0;  // degrees of pitch in one frame
    float LastPitch = 0;
    float FirstPitch = 0;
    bool IsKnown = false;
};
Kick s_kick;
const ResetHook s_reset{[] { s_kick = {}; }};

float PitchOf(Vector3 look) { return glm::degrees(std::asin(std::clamp(-look.y, -1.0f, 1.0f))); }

const FrameHook s_look{FramePhase::BeforeLayout, [] {
                           const Transform* eye = s_kick.IsKnown ? CameraUtility::GetCachedCamera() : nullptr;
                           if (eye == nullptr) return;
                           const float pitch = PitchOf(eye->Forward());
                           s_kick.Largest = std::max(s_kick.Largest, std::abs(pitch - s_kick.LastPitch));
                           s_kick.LastPitch = pitch;
                       }};

IUnit* Nearest(std::string_view preset, Vector3 place) {
    IUnit* nearest = nullptr;
    for (IUnit* unit : UnitStorage::All()) {
        if (unit->IsPlayer() || unit->Stats()->Preset() == nullptr || unit->Stats()->Preset()->id != preset) continue;
        if (!unit->IsActive() || unit->State()->IsDead()) continue;
        if (UnitAttributesUtility::HasAttribute(unit, UnitAttributesUtility::Dance)) continue;  // has already been hit
        if (nearest == nullptr ||
            SquaredLength(unit->Body()->Position() - place) < SquaredLength(nearest->Body()->Position() - place)) {
            nearest = unit;
        }
    }
    return nearest;
}

/// Moves the mouse until the crosshair is on the chest of the nearest person with that preset. With a duration, keeps
/// aiming at the nearest one for that long, holding an action if given.
Task<> AimAt(ScriptArguments arguments) {
    constexpr float Near = 0.05f, Share = 0.25f;  // m; share of the remaining angle per frame
    Hands hands;
    const Transform* eye = CameraUtility::GetCachedCamera();
    const std::string preset(arguments.Text(0));
    Ref<IUnit> target;
    const bool isTimed = arguments.Count() > 1;
    for (const float end = Clock::Time() + arguments.Number(1, 3); !isTimed || Clock::Time() < end;) {
        if (!target || target->State()->IsDead()) target = Nearest(preset, eye->Position());
        if (!target && isTimed) break;
        if (!target) throw InvalidOperationError("There is no " + preset + " to aim at");
        const float off = hands.LookAt(target->Body()->AimPoint(), Share, 360);
        if (!isTimed && off < Near) break;
        if (Clock::Time() > end) throw InvalidOperationError("The crosshair can't get there");
        if (arguments.Count() > 2) hands.Hold(arguments.Text(2), true);
        co_await EndOfFrame{};
    }
    const float pitch = PitchOf(eye->Forward());
    s_kick = {0, pitch, pitch, true};
}
const ScriptStep s_aim{"aim", "PRESET [SECONDS [ACTION]]", "turns the camera to the nearest person with that preset",
                       &AimAt};

struct WeaponAnswer {
    DESCRIBED(WeaponAnswer)
    std::string id;
    int inClip = 0, inStock = 0;  // rounds
    bool aims = false, reloads = false;
    float kick = 0;  // the largest in one frame since the last "aim" step, in degrees
    long drift = 0;  // how far the view has moved since then, in degrees
};
DESCRIBE(WeaponAnswer, id, inClip, inStock, aims, reloads, kick, drift)

std::optional<WeaponAnswer> DescribeWeapon(IObjectResolver& game, std::string_view) {
    const IUnit* player = game.Resolve<IPlayerProvider>()->Player();
    const IWeaponController* hands = player == nullptr ? nullptr : player->WeaponController();
    const TestWeapon* weapon = hands == nullptr ? nullptr : hands->CurrentActiveWeapon();
    if (weapon == nullptr) return {};
    return WeaponAnswer{.id = weapon->id,
                        .inClip = hands->AmmoController()->AmmoInClip(),
                        .inStock = hands->AmmoController()->AmmoInInventory(),
                        .aims = hands->IsAiming(),
                        .reloads = hands->IsReload(),
                        .kick = std::round(s_kick.Largest * 10) / 10,
                        .drift = std::lround(s_kick.LastPitch - s_kick.FirstPitch)};
}
const Query s_weapon{"weapon", "the weapon in the hero's hands: rounds, spread, what it hit last", &DescribeWeapon};

}  // namespace
}  // namespace game
