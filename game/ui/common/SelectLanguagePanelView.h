#pragma once
#include "game/ui/binding/ViewBase.h"
#include "game/ui/common/CommonViewModels.h"

namespace game {

/// One button per language.
class SelectLanguagePanelView : public ComponentViewBase<SelectLanguagePanelViewModel> {
protected:
    void Bindings(Binder& bind, SelectLanguagePanelViewModel& model) override {
        bind(model.LanguageButtons, listParent);
    }

private:
    Transform* listParent = nullptr;
    DESCRIBED(SelectLanguagePanelView)
};

}  // namespace game
