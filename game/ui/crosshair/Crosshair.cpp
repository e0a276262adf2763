/*
 * Turns shots, hits and ammo counts into the look of the aiming mark. SetCrosshairSettings has to
 * come first: it picks the child look that matches the weapon and one of two ammo rings, and Shoot
 * does nothing without them. Shoot and ModifyCrosshair then each run a timed routine in a
 * container of their own, one bringing the size back to NormalSize, the other ending the hit flash
 * through ResetCrosshair. Both work on _current, which may be empty and is tested before use.
 */
#include "game/ui/crosshair/Crosshair.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

DESCRIBE(Crosshair, _crosshairType, _crosshairHeadShotRoot)
DESCRIBE(CrosshairController, CrosshairDefaultPartsScale, CrosshairDefaultPartsColor, _root, _scaleRestoringCurve,
         _shotgunBarMain, _shotgunBarBg, _rifleBarMain)

namespace {

// Looks at direct children only, so images nested deeper are left out. A null second argument
// skips nothing.
std::vector<Image*> ImagesOf(const Transform& node, const Transform* but) {
    std::vector<Image*> images;
    for (int i = 0; i < node.ChildCount(); ++i) {
        if (node.Child(i) == but) continue;
        if (auto* image = node.Child(i)->Object().Get<Image>()) images.push_back(image);
    }
    return images;
}

}  // namespace

std::vector<Image*> Crosshair::Parts() const { return ImagesOf(GetTransform(), HeadShotRoot()); }
std::vector<Image*> Crosshair::HeadShotParts() const {
    return HeadShotRoot() == nullptr ? std::vector<Image*>() : ImagesOf(*HeadShotRoot(), nullptr);
}

void CrosshairController::SetCrosshairSettings(const CrosshairWeaponConfig* crosshairWeaponConfig, float coolDuration,
                                               int clipCapacity) {
    _weapon = crosshairWeaponConfig;
    _duration = coolDuration;
    // Both routines belong to the weapon before; left running, they would go on changing sizes and
    // colours after the switch.
    if (_aimScaleRoutine != nullptr) _aimScaleRoutine->Stop();
    if (_aimModifyRoutine != nullptr) _aimModifyRoutine->Stop();
    for (Crosshair* look : Object().GetAllInChildren<Crosshair>(true)) {
        const bool isWanted = look->CrosshairType() == _weapon->Type;
        look->Object().SetActive(isWanted);
        if (look->HeadShotRoot() != nullptr) look->HeadShotRoot()->Object().SetActive(false);
        if (isWanted) _current = look;
    }
    // Only one ring at a time: either countable rounds, or one that shrinks.
    const bool isCounted = static_cast<float>(clipCapacity) <= _shotgunBarBg->SegmentCount;
    for (SegmentedBar* bar : {_shotgunBarBg, _shotgunBarMain}) bar->Object().SetActive(isCounted);
    _rifleBarMain->Object().SetActive(!isCounted);
    // A clip of 6 on a ring of 8 segments takes 2 away, so the background shows just the rounds
    // the clip can hold.
    _shotgunBarBg->RemovedSegments = _shotgunBarBg->SegmentCount - static_cast<float>(clipCapacity);
    if (!_current) return;
    _current->Root().SetSize(_weapon->NormalSize);
    // Clears what a stopped flash left on this look. A look put away in its hit colour is
    // repainted when it is chosen again.
    ResetCrosshair();
}

void CrosshairController::Shoot(float spread) {
    if (_weapon == nullptr || !_current) return;
    // With a normal width of 100 and a ratio of 0.5, a spread of 1 gives 150 and a spread of 0.4
    // gives 120.
    _current->Root().SetSize(_weapon->NormalSize * (1 + _weapon->MaxExpansionRatio * spread));
    if (_aimScaleRoutine == nullptr) _aimScaleRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _aimScaleRoutine->Start(RestoreScale());
}
Routine CrosshairController::RestoreScale() {
    const Ref<Crosshair> look = _current;
    const Vector2 goal = _weapon->NormalSize;
    // A duration of 0 skips the loop, so the division below never meets it.
    for (float time = 0; look && time < _duration; time += Clock::Delta()) {
        const float share = std::clamp(_scaleRestoringCurve.Evaluate(time / _duration), 0.0f, 1.0f);
        const Vector2 size = look->Root().Size();
        // The share applies to the distance still left, not to the whole way: from 150 towards
        // 100, a share of 0.2 gives 140, and 0.5 in the next frame gives 120.
        look->Root().SetSize(size + (goal - size) * share);
        co_await NextFrame{};
    }
    if (look) look->Root().SetSize(goal);
}

void CrosshairController::SetAmmo(int ammoInClip, int clipCapacity) {
    const auto left = static_cast<float>(ammoInClip);
    _shotgunBarMain->RemovedSegments = _shotgunBarBg->SegmentCount - left;
    // What stays is a fraction of one segment: 15 rounds in a clip of 30 leave 0.5. A capacity of
    // 0 leaves nothing and avoids dividing by it.
    _rifleBarMain->RemovedSegments =
        _rifleBarMain->SegmentCount - (clipCapacity > 0 ? left / static_cast<float>(clipCapacity) : 0);
}

void CrosshairController::ModifyCrosshair(bool isHeadShot, bool isUnitDead) {
    if (_hit == nullptr) return;
    if (_aimModifyRoutine == nullptr) _aimModifyRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _aimModifyRoutine->Start(ShowHit(isHeadShot, isUnitDead));
}
Routine CrosshairController::ShowHit(bool isHeadShot, bool isUnitDead) {
    // The routine runs in a container outside this object, so the controller can be gone when the
    // wait ends.
    const Ref<CrosshairController> self = this;
    if (!_current) co_return;
    for (Image* part : _current->Parts()) part->SetColor(_hit->HitColor);
    if (isHeadShot && _current->HeadShotRoot() != nullptr) {
        _current->HeadShotRoot()->Object().SetActive(true);
        for (Image* part : _current->HeadShotParts()) part->SetColor(_hit->HitColor);
    }
    if (isUnitDead && !IsPresetRpg()) Paint(_hit->HitColor, &_hit->DeadScale);
    co_await Seconds{_hit->Duration};
    if (self) self->ResetCrosshair();
}

void CrosshairController::ResetCrosshair() {
    // A null scale makes Paint change colours only, so an RPG look keeps the scale its parts
    // already have.
    Paint(CrosshairDefaultPartsColor, IsPresetRpg() ? nullptr : &CrosshairDefaultPartsScale);
    if (_current && _current->HeadShotRoot() != nullptr) _current->HeadShotRoot()->Object().SetActive(false);
}
void CrosshairController::Paint(Color color, const Vector3* scale) {
    if (!_current) return;
    for (const auto& parts : {_current->Parts(), _current->HeadShotParts()}) {
        for (Image* part : parts) {
            part->SetColor(color);
            if (scale != nullptr) part->GetTransform().SetLocalScale(*scale);
        }
    }
}

}  // namespace game
