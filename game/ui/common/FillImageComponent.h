#pragma once
#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace game {
using namespace engine;

enum class FillImageType { FillAmount, RectSize };
DESCRIBE_ENUM(FillImageType, FillAmount, RectSize)

/// A bar that fills up, either by its picture's fill amount or by its width.
class FillImageComponent : public Component {
public:
    float Progress() const { return _currentProgress; }  // as set, from 0 to 1
    void SetProgress(float progressValue);
    float CalculateProgress(float progressValue) const {  // how much of the bar that fills
        return baseMinimalProgress + (1 - baseMinimalProgress) * progressValue;
    }
    void SetBarGradient(Color color1, Color color2);

protected:
    void OnStart() override { SetProgress(_currentProgress); }

private:
    float baseMinimalProgress = 0;  // how much is filled at a progress of 0
    FillImageType fillStyle = FillImageType::FillAmount;
    Transform* progressBg = nullptr;
    Image* progress = nullptr;
    float _currentProgress = 0;
    DESCRIBED(FillImageComponent)
};

}  // namespace game
