#pragma once
#include "game/ui/binding/ViewBase.h"
#include "game/ui/common/CommonViewModels.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// A bar with a label, such as 3/10.
class ProgressView : public ComponentViewBase<ProgressViewModel> {
protected:
    void Bindings(Binder& bind, ProgressViewModel& model) override;

private:
    void Refresh();

    Image* progressImage = nullptr;
    Ref<Text> label;
    int _currentValue = 0, _targetValue = 0;
    DESCRIBED(ProgressView)
};

/// Full dots, then empty ones.
class DotProgressView : public ComponentViewBase<DotProgressViewModel> {
protected:
    void Bindings(Binder& bind, DotProgressViewModel& model) override;

private:
    void Rebuild();
    void AddDots(const Transform& dot, int count) const;

    Transform* container = nullptr;
    Transform* filledDot = nullptr;  // these two are templates to copy
    Transform* emptyDot = nullptr;
    int _maxValue = 0, _currentValue = 0;
    DESCRIBED(DotProgressView)
};

}  // namespace game
