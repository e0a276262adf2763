#pragma once
#include "game/ui/binding/ViewBase.h"
#include "game/ui/controls/InputPopupViewModel.h"

namespace game {

class QuickSlotListView : public ComponentViewBase<QuickSlotListViewModel> {
protected:
    void Bindings(Binder& bind, QuickSlotListViewModel& model) override;

private:
    Transform* slotsParent = nullptr;
    Transform* choice = nullptr;  // shows how to switch
    DESCRIBED(QuickSlotListView)
};

}  // namespace game
