/*
 * Shows progress as a bar with a label or as a row of dots. Each view keeps its own copy of both
 * model values, because a binding delivers one at a time while drawing needs the pair. Every
 * change redraws from the two copies.
 */
#include "game/ui/common/ProgressViews.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

DESCRIBE(ProgressView, progressImage, label)
DESCRIBE(DotProgressView, container, filledDot, emptyDot)
static const ViewRegistration<ProgressView> s_progress{"ProgressView"};
static const ViewRegistration<DotProgressView> s_dots{"DotProgressView"};

void ProgressView::Bindings(Binder& bind, ProgressViewModel& model) {
    bind(model.CurrentValue, {this, [this](int value) {
                                  _currentValue = value;
                                  Refresh();
                              }});
    bind(model.TargetValue, {this, [this](int value) {
                                 _targetValue = value;
                                 Refresh();
                             }});
}
void ProgressView::Refresh() {
    // Without a positive target there is nothing to divide by: the bar keeps its last amount and
    // the label goes blank. With 3 of 12 the bar gets 0.25; the casts are needed because whole
    // numbers would give 0.
    const bool hasTarget = _targetValue > 0;
    if (hasTarget) progressImage->SetAmount(static_cast<float>(_currentValue) / static_cast<float>(_targetValue));
    if (label == nullptr) return;
    label->SetText(hasTarget ? std::to_string(_currentValue) + " / " + std::to_string(_targetValue) : "");
}

void DotProgressView::Bindings(Binder& bind, DotProgressViewModel& model) {
    bind(model.MaxValue, {this, [this](int value) {
                              _maxValue = value;
                              Rebuild();
                          }});
    bind(model.CurrentValue, {this, [this](int value) {
                                  _currentValue = value;
                                  Rebuild();
                              }});
}
// The templates must live outside the container, as it is emptied before they are copied. Children
// have to go at once, or the loop on ChildCount wouldn't end. With 2 of 5, this adds 2 filled dots
// and then 3 empty ones.
void DotProgressView::Rebuild() {
    while (container->ChildCount() > 0) container->Child(0)->Object().DestroyNow();
    AddDots(*filledDot, _currentValue);
    AddDots(*emptyDot, _maxValue - _currentValue);
}
// A count of 0 or less adds nothing.
void DotProgressView::AddDots(const Transform& dot, int count) const {
    for (int i = 0; i < count; ++i) SceneObject::Clone(dot.Object(), container);
}

}  // namespace game
