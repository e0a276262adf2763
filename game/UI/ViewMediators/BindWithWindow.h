#pragma once
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Views/ViewRegistration.h"

namespace game {

/// A mediator has work only once its window is drawn.
template <class Mediator, class Model> void BindWithWindow(LifetimeScopeBuilder& builder) {
    if (ViewEntry::IsDrawn<Model>()) builder.BindInterfacesTo<Mediator>();
}

}  // namespace game
