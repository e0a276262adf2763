#include "game/ui/common/FillImageComponent.h"

#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"

namespace game {

DESCRIBE(FillImageComponent, baseMinimalProgress, fillStyle, progressBg, progress)

void FillImageComponent::SetProgress(float progressValue) {
    _currentProgress = progressValue;
    const float fill = CalculateProgress(progressValue);
    if (fillStyle == FillImageType::FillAmount) return progress->SetAmount(fill);

    // The bar's left edge stays put; its right edge stops that far short of the background's.
    UiTransform& bar = progress->Rect();
    const float left = bar.AnchoredPosition.x - bar.SizeDelta.x * bar.Pivot.x;
    const float right = -(1 - fill) * progressBg->AsUi()->LocalRect().Size.x;
    bar.SizeDelta.x = right - left;
    bar.AnchoredPosition.x = left + bar.SizeDelta.x * bar.Pivot.x;
}

void FillImageComponent::SetBarGradient(Color color1, Color color2) {
    progress->Color = color1;
    progress->Bottom = color2;
}

}  // namespace game
