/*
 * Declares the two halves of the aiming mark: a passive look that hands out its images, and a
 * controller that chooses among the looks below it and animates the chosen one. The weapon and hit
 * settings arrive through separate setters, and each stays in force until replaced. Without hit
 * settings, ModifyCrosshair does nothing.
 */
#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/SegmentedBar.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/crosshair/CrosshairConfig.h"

namespace game {
using namespace engine;

class ICoroutineContainer;

/// One look of the crosshair. Its parts are the images right below it; "HeadShot" holds those for a hit in the head.
class Crosshair : public Component {
public:
    // The method has the same name as the enum and hides it inside this class, so the return type
    // needs its namespace.
    game::CrosshairType CrosshairType() const { return _crosshairType; }
    UiTransform& Root() const { return *GetTransform().AsUi(); }
    std::vector<Image*> Parts() const;
    Transform* HeadShotRoot() const { return _crosshairHeadShotRoot.Get(); }
    std::vector<Image*> HeadShotParts() const;

private:
    game::CrosshairType _crosshairType = game::CrosshairType::None;
    Ref<Transform> _crosshairHeadShotRoot;

    DESCRIBED(Crosshair)
};

/// Widens with each shot, shows how much is left in the clip, and flashes when a shot hits.
class CrosshairController : public Component {
public:
    Transform& Root() const { return *_root; }
    bool IsPresetRpg() const { return _weapon != nullptr && _weapon->Type == CrosshairType::RPG; }
    // Needs a weapon configuration that is not null. Only the address is kept, so the
    // configuration must outlive its use here.
    void SetCrosshairSettings(const CrosshairWeaponConfig* crosshairWeaponConfig, float coolDuration, int clipCapacity);
    void SetCrosshairHitSettings(const CrosshairHitConfig* crosshairHitConfig) { _hit = crosshairHitConfig; }
    void Shoot(float spread);
    void SetAmmo(int ammoInClip, int clipCapacity);
    void ModifyCrosshair(bool isHeadShot, bool isUnitDead);
    void ResetCrosshair();

private:
    Routine RestoreScale();
    Routine ShowHit(bool isHeadShot, bool isUnitDead);
    void Paint(Color color, const Vector3* scale);

    Vector3 CrosshairDefaultPartsScale{1};
    Color CrosshairDefaultPartsColor;
    Transform* _root = nullptr;
    AnimationCurve _scaleRestoringCurve = AnimationCurve::Linear();
    SegmentedBar* _shotgunBarMain = nullptr;
    SegmentedBar* _shotgunBarBg = nullptr;
    SegmentedBar* _rifleBarMain = nullptr;
    float _duration = 0;  // s
    // Both containers are fetched on first use and then kept. Being separate, they let the size
    // recover from a shot while a hit is still flashing.
    ICoroutineContainer* _aimScaleRoutine = nullptr;
    ICoroutineContainer* _aimModifyRoutine = nullptr;
    Ref<Crosshair> _current;
    const CrosshairWeaponConfig* _weapon = nullptr;
    const CrosshairHitConfig* _hit = nullptr;

    DESCRIBED(CrosshairController)
};

}  // namespace game
