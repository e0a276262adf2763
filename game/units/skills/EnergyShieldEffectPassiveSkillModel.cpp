#include "game/units/skills/EnergyShieldEffectPassiveSkillModel.h"

#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/CameraUtility.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/skills/AbstractPassiveSkill.h"

namespace game {

DESCRIBE_DERIVED(EnergyShieldEffectPassiveSkillModel, PassiveSkillModel, appearDuration, appearIntensity, color,
                 material)
DESCRIBE(SkipMeshForCameraEffect)

namespace {

/// Draws the owner's body a second time in the main camera, with a material of its own.
template <class Model> class CameraEffectAbstractPassiveSkill : public PassiveSkillOf<Model> {
protected:
    CameraEffectAbstractPassiveSkill(const Model& model, IUnit* unit, std::shared_ptr<Material> look)
        : PassiveSkillOf<Model>(model, unit), Look(std::move(look)), _camera(CameraUtility::Main()) {}
    ~CameraEffectAbstractPassiveSkill() override { DisableEffect(); }

    void ActivateEffect() {
        if (_isActivated || !_camera) return;
        _isActivated = true;
        for (Renderer* renderer : BodyOf(*this->Unit)) _camera->Extras.push_back({renderer, Look.get()});
    }
    void DisableEffect() {
        if (!std::exchange(_isActivated, false) || !_camera) return;
        std::erase_if(_camera->Extras, [this](const Camera::Extra& extra) { return extra.Look == Look.get(); });
    }

    const std::shared_ptr<Material> Look;  // not shared, as the skill recognises its own extras by it

private:
    /// The parts directly below the skin.
    static std::vector<Renderer*> BodyOf(const IUnit& unit) {
        std::vector<Renderer*> body;
        if (!unit.HasAnimator()) return body;
        const Transform& skin = *unit.Animator()->SkinTransform();
        for (int i = 0; i < skin.ChildCount(); ++i) {
            const SceneObject& part = skin.Child(i)->Object();
            auto* renderer = part.Get<Renderer>();
            if (renderer != nullptr && part.IsActive() && part.Get<SkipMeshForCameraEffect>() == nullptr) {
                body.push_back(renderer);
            }
        }
        return body;
    }

    Ref<Camera> _camera;
    bool _isActivated = false;
};

class EnergyShieldEffectPassiveSkill final
    : public CameraEffectAbstractPassiveSkill<EnergyShieldEffectPassiveSkillModel> {
public:
    EnergyShieldEffectPassiveSkill(const EnergyShieldEffectPassiveSkillModel& model, IUnit* unit)
        : CameraEffectAbstractPassiveSkill(model, unit, model.material->Copy()),
          _effectContainer(*CoroutineRunnerRoot::Instance().GetContainer()) {}
    ~EnergyShieldEffectPassiveSkill() override { _effectContainer.Recycle(); }

private:
    void EnableOnUnit() override {
        ActivateEffect();
        _effectContainer.Start(Appear());
    }
    void DisableOnUnit() override {
        _effectContainer.Stop();
        DisableEffect();
    }
    Routine Appear() {
        Look->SetColor("_Color", Model.color);
        for (float time = 0; time < Model.appearDuration; time += Clock::Delta()) {
            Look->SetFloat("_EffectVisibility", Model.appearIntensity.Evaluate(time / Model.appearDuration));
            co_await NextFrame{};
        }
    }

    ICoroutineContainer& _effectContainer;
};

}  // namespace

std::shared_ptr<IPassiveSkill> EnergyShieldEffectPassiveSkillModel::CreateSkill(IUnit* unit, IObjectResolver&) const {
    return MakeShared<EnergyShieldEffectPassiveSkill>(*this, unit);
}

}  // namespace game
