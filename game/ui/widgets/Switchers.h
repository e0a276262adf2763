#pragma once
#include <span>

#include "engine/base/Ref.h"
#include "game/common/Singletone.h"
#include "game/ui/widgets/Palette.h"

namespace engine {
class Light;
class Material;
}  // namespace engine

namespace game {

// Switchers blend something between two palettes: first Prepare, then SetVisual from 0 to 1.

class AmbientSwitcher {
public:
    void Prepare(Color prev, Color next) { _prev = prev, _next = next; }
    void SetVisual(float value) const;

private:
    Color _prev, _next;
};

class DirectionLightSwitcher {
public:
    explicit DirectionLightSwitcher(Light* dirLight) : _dirLight(dirLight) {}
    void Prepare(const DirectionLightPreset& prev, const DirectionLightPreset& next) { _prev = prev, _next = next; }
    void SetVisual(float value) const;

private:
    Ref<Light> _dirLight;
    DirectionLightPreset _prev, _next;
};

class MaterialsSwitcher {
public:
    explicit MaterialsSwitcher(Material* material) : _material(material) {}
    void Prepare(const MaterialPreset& prev, const MaterialPreset& next) { _prev = prev, _next = next; }
    void SetVisual(float value) const;
    /// The material's current values, for authoring presets.
    std::vector<MaterialColor> GetColorFields(std::span<const std::string> fields) const;
    std::vector<MaterialFloat> GetFloatFields(std::span<const std::string> fields) const;

private:
    Material* _material;
    MaterialPreset _prev, _next;
};

/// A lamp that shines at night.
class FlashLightController : public Component {
public:
    std::vector<Ref<Light>> flashlight;
    void SetState(bool on);
    void SetIntensity(float value);  // 0..1

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBED(FlashLightController)
};

class FlashLampSwitcher : public Singletone<FlashLampSwitcher> {
public:
    void Prepare(TimeState prev, TimeState next);
    void SetVisual(float value);
    void AddLight(FlashLightController* lamp);
    void RemoveLight(FlashLightController* lamp);

private:
    void SetActiveLight(bool state, float intensity);

    bool _prevFlashState = false, _currentFlashState = false;
    std::vector<FlashLightController*> _lights;
};

}  // namespace game
