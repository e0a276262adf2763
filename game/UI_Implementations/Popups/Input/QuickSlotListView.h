/*
 * Declares the view of the quick slot list, which is tied to its model in Bindings; slotsParent is
 * null until it is filled in.
 */
#pragma once
#include "game/UI_Bindings/Views/ViewBase.h"
#include "game/UI_Implementations/Popups/Input/InputPopupViewModel.h"

namespace game {

class QuickSlotListView : public ComponentViewBase<QuickSlotListViewModel> {
protected:
    void Bindings(Binder& bind, QuickSlotListViewModel& model) override;

private:
    Transform* slotsParent = nullptr;
    DESCRIBED(QuickSlotListView)
};

}  // namespace game
