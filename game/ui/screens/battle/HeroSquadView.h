#pragma once
#include "game/ui/binding/ViewBase.h"
#include "game/ui/screens/battle/HeroSquadViewModel.h"

namespace game {

/// A row of portraits, one for each hero of the squad.
class HeroSquadView : public ComponentViewBase<HeroSquadViewModel> {
protected:
    void Bindings(Binder& bind, HeroSquadViewModel& model) override;

private:
    Transform* memberListParent = nullptr;
    DESCRIBED(HeroSquadView)
};

}  // namespace game
