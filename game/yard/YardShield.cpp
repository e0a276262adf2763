// A shield of light around a thing in the yard.
#include <memory>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/common/CameraUtility.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/skills/EnergeticShieldEffectConfig.h"

namespace game {
namespace {

/// Is there while the thing is intact, flashes at each hit and disappears with the last one.
class YardShield : public Component {
public:
    float Visibility() const { return _shield == nullptr ? 0 : _shield->GetFloat("_EffectVisibility"); }

protected:
    void OnStart() override {
        // Copies, so that fading this shield leaves the materials in the shared config as they
        // are.
        _shield = Config->shieldMaterial->Copy();
        _highlight = Config->reflectiveHighlightMaterial->Copy();
        _camera = CameraUtility::Main();
        if (_camera) {
            // The camera gets raw pointers while this component owns the materials, so OnDestroyed
            // has to take the entries out again.
            for (const auto& look : {_shield, _highlight}) _camera->Extras.push_back({Shielded, look.get()});
        }
        Props->OnChangeHealth().Add({this, &YardShield::OnHit});
        StartRoutine(Change(_shield, Config->showVisibilityCurve, Config->showDuration));
    }
    void OnDestroyed() override {
        if (!_camera) return;
        // Matched by material, so extras that others added to the same camera stay.
        std::erase_if(_camera->Extras, [this](const Camera::Extra& extra) {
            return extra.Look == _shield.get() || extra.Look == _highlight.get();
        });
    }

private:
    void OnHit() {
        // Ends the appearing or an earlier flash, which would otherwise go on writing to the same
        // materials.
        StopRoutines();
        StartRoutine(Change(_highlight, Config->highlightVisibilityCurve, Config->highlightDuration));
        if (Props->CurrentHealthNormalized() <= 0) {
            StartRoutine(Change(_shield, Config->hideVisibilityCurve, Config->hideDuration));
        } else {
            // The appearing may have been cut short just now, so the shield goes straight to its
            // full share for the health that is left.
            Show(*_shield, 1);
        }
    }
    // The material and the curve are taken by value because the routine runs on over later frames,
    // after the caller has returned.
    Routine Change(std::shared_ptr<Material> look, AnimationCurve course, float duration) {
        for (float time = 0; time < duration; time += Clock::Delta()) {
            Show(*look, course.Evaluate(time / duration));
            co_await NextFrame{};
        }
        // The loop can stop short of the curve's end, so the last value is set here. With a
        // duration of 0 the loop is skipped, and nothing is divided by it.
        Show(*look, course.Evaluate(1));
    }
    // The share scales what the config allows at the current health: 0.5 of 0.8 gives 0.4.
    void Show(Material& look, float share) const {
        look.SetFloat("_EffectVisibility", share * Config->Visibility(Props->CurrentHealthNormalized()));
    }

    const EnergeticShieldEffectConfig* Config = nullptr;
    DestroyableProps* Props = nullptr;
    Renderer* Shielded = nullptr;
    std::shared_ptr<Material> _shield, _highlight;
    Ref<Camera> _camera;
    DESCRIBED(YardShield)
};
DESCRIBE(YardShield, Config, Props, Shielded)

float DescribeShield(IObjectResolver&, std::string_view) {
    const auto* shield = Scene::FindFirst<YardShield>();
    if (shield == nullptr) throw InvalidOperationError("There is no shield here");
    return shield->Visibility();
}
const Query s_shield{"yardShield", "how visible the yard's shield is, 0 to 1", &DescribeShield};

}  // namespace
}  // namespace game
