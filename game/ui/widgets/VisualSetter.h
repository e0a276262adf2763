#pragma once
#include "game/common/Singletone.h"
#include "game/common/storage/StorageData.h"
#include "game/ui/widgets/Palette.h"

namespace game {

/// Passes the values of two palettes to the switchers below.
class VisualProvider : public Component {
public:
    virtual void Prepare(const Palette* newPalette);
    virtual void SetVisual(float value) = 0;  // 0: the old palette, 1: the new one
    virtual void SaveToPalette(Palette& palette) = 0;

protected:
    const Palette* previousPalette = nullptr;
    const Palette* currentPalette = nullptr;
    DESCRIBED(VisualProvider)
};

/// Steps through palettes, blending from one to the next; the current one is saved in the preferences.
class VisualSetter : public Singletone<VisualSetter> {
public:
    enum class SwitchMethod { Linear, Random, None };

    bool autoSetVisual = false;  // changes by itself
    SwitchMethod switchMethod = SwitchMethod::Linear;
    bool instantSwith = false;
    float switchDuration = 1;  // s
    Ref<VisualProvider> provider;
    std::vector<Palette*> palettes;

    static void Next() { Instance().NextVisual(); }
    void NextVisual();
    void UpdateVisual(int index);
    void UpdateVisual(const Palette* palette);
    void PrepareVisual(int index);
    void SetVisual(float value);
    void UpdateCurrentPalette();  // from how the scene looks now

protected:
    void OnStart() override;

private:
    Routine Blend();

    IntStorageData _currentVisual{"CurrentVisual", 0, true};
    Palette* _currentPalette = nullptr;
    Routine _coroutine;
    DESCRIBED(VisualSetter)
};
DESCRIBE_ENUM(VisualSetter::SwitchMethod, Linear, Random, None)

}  // namespace game
