// The yard in different lighting, one after another: option Yard NextPalette
#include "engine/container/Query.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/ui/DebugPanel.h"
#include "game/ui/widgets/Switchers.h"
#include "game/ui/widgets/VisualSetter.h"

namespace game {
namespace {

// Blends the yard's lighting from one palette to the next. Prepare hands the old and new values to
// the switchers for ambient light, sun, sky and lamps, and SetVisual passes one blend value on to
// all of them. Two of the switchers are created in OnEnabled, so that has to run first. A debug
// button asks for the next palette, and a query adds up the brightness of the lights.
class YardPalettes : public VisualProvider {
public:
    void Prepare(const Palette* newPalette) override {
        // The base class goes first, since the two palettes read next are its members and
        // newPalette isn't used here in any other way.
        VisualProvider::Prepare(newPalette);
        const Palette &from = *previousPalette, &to = *currentPalette;
        _ambient.Prepare(from.ambient, to.ambient);
        _daylight->Prepare(from.light, to.light);
        _skyLook->Prepare(from.skybox, to.skybox);
        FlashLampSwitcher::Instance().Prepare(from.time, to.time);
        Sun->SetEnabled(true);
    }
    void SetVisual(float value) override {
        _ambient.SetVisual(value);
        _daylight->SetVisual(value);
        _skyLook->SetVisual(value);
        FlashLampSwitcher::Instance().SetVisual(value);
    }
    void SaveToPalette(Palette& palette) override {
        palette.ambient = Environment::Ambient();
        palette.light.lightIntencity = Sun->Intensity;
        palette.light.lightColor = Sun->Tone;
        std::vector<std::string> fields;
        // The palette decides what is saved: only the colour fields it already lists are read back
        // from the sky.
        for (const MaterialColor& color : palette.skybox.colors) fields.push_back(color.colorField);
        palette.skybox.colors = _skyLook->GetColorFields(fields);
    }
    Light* Sun = nullptr;

protected:
    void OnEnabled() override {
        _daylight = std::make_unique<DirectionLightSwitcher>(Sun);
        _skyLook = std::make_unique<MaterialsSwitcher>(&Sky->OwnMaterial(0));
        DebugPanel::Add("Yard", 60, {"NextPalette", Delegate<void()>{this, [] { VisualSetter::Next(); }}});
    }
    void OnDisabled() override {
        DebugPanel::Remove("Yard", "NextPalette");
        Environment::SetAmbient(std::nullopt);
    }

private:
    Renderer* Sky = nullptr;
    AmbientSwitcher _ambient;
    std::unique_ptr<DirectionLightSwitcher> _daylight;
    std::unique_ptr<MaterialsSwitcher> _skyLook;
    DESCRIBED(YardPalettes)
};
DESCRIBE(YardPalettes, Sun, Sky)

struct LightAnswer {
    DESCRIBED(LightAnswer)
    float sun = 0, lamps = 0;  // their brightness
};
DESCRIBE(LightAnswer, sun, lamps)

LightAnswer DescribeLight(IObjectResolver&, std::string_view) {
    LightAnswer answer;
    // Whatever isn't a sun counts as a lamp: a sun of 1.2 and two lamps of 0.5 give sun 1.2 and
    // lamps 1.
    for (const Light* light : Light::All())
        (light->Kind == LightKind::Sun ? answer.sun : answer.lamps) += light->Intensity;
    return answer;
}
const Query s_light{"yardLight", "the lights of the yard's palette", &DescribeLight};

}  // namespace
}  // namespace game
