#pragma once
#include "game/units/animator/AbstractUnitAnimator.h"

namespace engine {
class Camera;
}

namespace game {

enum class RestoreHealthMethod { PickUp };

/// The animator of skins, plus their effects, sounds and camera shakes.
class UnitAnimator : public AbstractUnitAnimator {
public:
    void Construct(PoolsStorage* effectsPoolsManager, ICameraManager* cameraManager,
                   IGameFeaturesConfiguration* gameFeaturesConfiguration,
                   IGameSettingsConfiguration* gameSettingsConfiguration) override;
    void SetCameraToGameState() override;
    void CamShake(float effectsShakeCamera) override;
    void CompleteCameraBlend() override;
    void SlowMotion(float duration) override;
    void SlowMotion(const SlowMotionSettings& slowMotionSettings) override;

    void ShowHitEffect(std::string_view effectName) override;
    void ShowHitEffect(std::string_view effectTag, HumanBone effectsTargetBone) override;
    void ShowHitEffect(std::string_view effectTag, Transform* parent, Vector3 point) override;
    void ShowDustEffectLand(float power) override;
    void ShowRestoreHealthEffect(RestoreHealthMethod method);
    EffectPoolableElement* CreateAndPlayEffect(const EffectPreset& preset) override;

    /// For clips: `call PlaySFX .5 Swing`, and `call PlayEffect .5 SmokeAround` for an effect preset
    void PlaySFX(const std::string& sfxName);

protected:
    void OnCreated() override;
    void OnAnimationEvent(std::string_view name, std::string_view text) override;

private:
    void PlayEffect(const EffectPreset* preset);
    void PlayStep() const;
    void PlaySound(const std::string& effect);
    void PlayGenderBasedSound(const std::string& effect, bool forMale);
    void SetOrigin(EffectPoolableElement& element, const EffectPreset& preset) const;
    void Place(EffectPoolableElement& element, const EffectPreset& preset, Transform& bone) const;

    PoolsStorage* _poolsStorage = nullptr;
    ICameraManager* _cameraManager = nullptr;
    float _nextCry = 0;  // s, game time; he is out of breath for a cry until then

    DESCRIBED(UnitAnimator)
};

}  // namespace game
