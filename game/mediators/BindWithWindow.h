#pragma once
#include "game/common/Binding.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

/// A mediator has work only once its window is drawn.
template <class Mediator, class Model> void BindWithWindow(LifetimeScopeBuilder& builder) {
    if (ViewEntry::IsDrawn<Model>()) builder.BindInterfacesTo<Mediator>();
}

}  // namespace game
