#include <cmath>
#include <string>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Text.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/battle/LitSlots.h"

namespace game {
namespace {

/// A chain of hits with a slot for each, and how much harder the next one is. It fades once the hits stop.
class HitsDamageView : public ComponentViewBase<HitsDamageViewModel> {
protected:
    void Bindings(Binder& bind, HitsDamageViewModel& model) override {
        _slots.SetItems(*items);
        bind(model.DamageMultiplier, {this, [this](float multiplier) {
                                          if (_canShowView) Start(_multiplier, Say(multiplier));
                                      }});
        bind(model.MaxItemsCount, {this, [this](int count) {
                                       if (_canShowView) _slots.ShowFirst(count);
                                   }});
        bind(model.CurrentItemIndex, {this, &HitsDamageView::ShowHit});
        bind(model.CanShow, {this, [this](bool canShow) { _canShowView = canShow; }});
    }
    void OnBind() override { HideAll(); }
    void OnDisabled() override { HideAll(); }

private:
    static std::string TextOf(float multiplier) {
        return Format("x{0:F1}", std::floor(multiplier * 10 + 1e-3f) / 10);  // as a float, 1.2 is slightly less
    }
    static void Start(ICoroutineContainer*& container, Routine routine) {
        if (container == nullptr) container = CoroutineRunnerRoot::Instance().GetContainer();
        container->Start(std::move(routine));
    }
    Routine Say(float multiplier) const {
        return Swelling::Play({damageMultiplierScaleDelay, damageMultiplierScaleTime, damageMultiplierScaleMultiplier},
                              damageMultiplierLabel, TextOf(multiplier));
    }
    void ShowHit(int index) {
        if (!_canShowView) return;
        _slots.Light(index);
        ViewGroup()->Alpha = 1;
        Start(_hide, HideLater(this));
        if (index == 0) damageMultiplierLabel->SetText(TextOf(1));
    }
    static Routine HideLater(Ref<HitsDamageView> view) {
        co_await Seconds{view->autoHideTime};
        if (!view || !view->Object().IsActiveInHierarchy()) co_return;
        view->StartRoutine(Fade(view->ViewGroup(), view->hideAnimationDuration));
        for (int slot = 0; view && slot < view->_slots.Count(); ++slot) {
            co_await Seconds{view->itemHideDelay};
            if (!view) co_return;
            CanvasGroup& item = view->_slots.GroupOf(slot);
            if (item.Object().IsActiveInHierarchy()) view->StartRoutine(Fade(&item, view->itemHideDuration));
        }
        if (view) view->HideAll();
    }
    /// Fades faster and faster: each frame takes its share of what is left.
    static Routine Fade(Ref<CanvasGroup> group, float duration) {
        for (float elapsed = 0; group && elapsed < duration; elapsed += Clock::Delta()) {
            group->Alpha *= 1 - Clamp01(elapsed / duration);
            co_await NextFrame{};
        }
        if (group) group->Alpha = 0;
    }
    void HideAll() {
        _slots.HideAll();
        ViewGroup()->Alpha = 0;
    }

    Text* damageMultiplierLabel = nullptr;
    float damageMultiplierScaleDelay = 0.25f, damageMultiplierScaleTime = 0.1f;  // s
    float damageMultiplierScaleMultiplier = 1.5f;
    float autoHideTime = 2, hideAnimationDuration = 0.4f;  // s
    float itemHideDelay = 0.1f, itemHideDuration = 0.1f;   // s
    Transform* items = nullptr;
    LitSlots _slots;
    ICoroutineContainer* _multiplier = nullptr;
    ICoroutineContainer* _hide = nullptr;
    bool _canShowView = false;
    DESCRIBED(HitsDamageView)
};
DESCRIBE(HitsDamageView, damageMultiplierLabel, damageMultiplierScaleDelay, damageMultiplierScaleTime,
         damageMultiplierScaleMultiplier, autoHideTime, hideAnimationDuration, itemHideDelay, itemHideDuration, items)
const ViewRegistration<HitsDamageView> s_view{"HitsDamageView"};

}  // namespace
}  // namespace game
