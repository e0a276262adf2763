#include <set>
#include <utility>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/activities/tutorial/TutorialTargetObjectView.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/tutorial/TutorialPopupViewModel.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

/// Points at the target of the current tutorial step, but not for ever, and not again once the step has been followed.
class TutorialPopupViewMediator final : public Implements<IViewMediator, INeedInitialize> {
public:
    TutorialPopupViewMediator(ITutorialService* tutorialService, IWindowProvider* windowProvider)
        : _tutorialService(tutorialService), _windowProvider(windowProvider) {}
    void Initialize() override {
        _tutorialViewModel = _windowProvider->GetPopup<TutorialPopupViewModel>(true);
        _tutorialViewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _steps = _tutorialService->StepUpdate().Subscribe({this, &TutorialPopupViewMediator::OnStepUpdate});
    }
    void Enable() override { _tutorialViewModel->Show().Execute(nullptr); }
    void Disable() override {}

private:
    void OnStepUpdate(const MetaTutorialStep* step) {
        if (_updateArrowRoutine == nullptr) _updateArrowRoutine = CoroutineRunnerRoot::Instance().GetContainer();
        _updateArrowRoutine->Start(UpdateArrow(this, step));
    }
    /// Waits until the windows have faded in.
    static Routine UpdateArrow(Ref<TutorialPopupViewMediator> mediator, const MetaTutorialStep* step) {
        constexpr float Fade = 0.15f, LongEnough = 15;  // s
        mediator->ClearHighlight();
        co_await RealSeconds{Fade};
        if (step == nullptr) co_return;
        const MetaTutorialStep* followed = std::exchange(mediator->_lastStep, step);
        if (followed != nullptr && followed != step) mediator->_pointedOut.insert(followed);
        if (step->HighlightObject == TutorialTargetObjectTag::None || mediator->_pointedOut.contains(step)) co_return;
        mediator->Highlight(*step);
        co_await RealSeconds{LongEnough};
        mediator->_pointedOut.insert(step);
        mediator->ClearHighlight();
    }
    void ClearHighlight() {
        if (const Ref<TutorialTargetObjectView> previous = std::exchange(_highlighted, nullptr)) {
            previous->LayerChange(false);
            previous->StopAnimation();
        }
        _tutorialViewModel->Arrow->IsVisible.SetValue(false);
        _tutorialViewModel->Point->IsVisible.SetValue(false);
    }
    void Highlight(const MetaTutorialStep& step) {
        TutorialTargetObjectView* view = FindTarget(step);
        if (view == nullptr) return;
        _highlighted = view;
        const bool isPointActive = step.IsPointActive;
        _tutorialViewModel->Arrow->IsVisible.SetValue(true);
        _tutorialViewModel->Point->IsVisible.SetValue(isPointActive);
        view->PlayAnimation();
        _tutorialViewModel->Arrow->SnapToObject.Execute(&view->Target(), step.ArrowPosition);
        const auto raise = [view, isPointActive] {
            if (isPointActive) view->LayerChange(true);
        };
        const Delegate<void()> showOverAll{view, raise};
        _tutorialViewModel->Point->SnapToObject.Execute(&view->Target(), showOverAll);
    }
    TutorialTargetObjectView* FindTarget(const MetaTutorialStep& step) const {
        SceneObject* target = step.HighlightObject == TutorialTargetObjectTag::ShopTab
                                  ? FindShopTab(step.StringParameter)
                                  : _tutorialService->GetObjectByTag(std::string(NameOf(step.HighlightObject)));
        return target == nullptr ? nullptr : target->GetInChildren<TutorialTargetObjectView>(true);
    }
    SceneObject* FindShopTab(const std::string& type) const {
        for (const auto& tab : _windowProvider->GetScreen<ShopScreenViewModel>()->Tabs.Items()) {
            if (NameOf(tab->Type) == type) {
                return tab->ViewObject.Value().Get();
            }
        }
        return nullptr;
    }

    ITutorialService* _tutorialService;
    Subscription _steps;
    IWindowProvider* _windowProvider;
    TutorialPopupViewModel* _tutorialViewModel = nullptr;
    Ref<TutorialTargetObjectView> _highlighted;
    const MetaTutorialStep* _lastStep = nullptr;
    std::set<const MetaTutorialStep*> _pointedOut;  // in this run
    ICoroutineContainer* _updateArrowRoutine = nullptr;
};

}  // namespace

BINDING(TutorialPopupViewMediator) { builder.BindInterfacesTo<TutorialPopupViewMediator>(); }

}  // namespace game
