#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/AnimationExtensions.h"
#include "game/ui/popups/tutorial/TutorialPopupViewModel.h"

namespace game {
namespace {

/// The middle of a widget, in pixels.
Vector2 CentreOf(const UiTransform& widget) {
    Vector2 corners[4];
    widget.Corners(corners);
    return (corners[0] + corners[2]) * 0.5f;
}

/// An arrow beside the widget that the player should touch, pointing at it.
class TutorialArrowView : public ComponentViewBase<TutorialArrowViewModel> {
protected:
    void Bindings(Binder& bind, TutorialArrowViewModel& model) override {
        bind(model.IsVisible, {this, [this](bool isVisible) {
                                   StopRoutines();
                                   animation->Stop();
                                   animation->Rewind();
                                   arrow->Object().SetActive(isVisible);
                                   if (isVisible && Object().IsActiveInHierarchy())
                                       StartRoutine(AnimationExtensions::PlayUnscaled(animation));
                               }});
        bind(model.SnapToObject, {this, [this](SceneObject* target, TutorialArrowPosition position) {
                                      _target = target->GetUiTransform();
                                      _position = position;
                                      Place();
                                  }});
    }
    void OnUpdate() override {
        if (ViewModel() != nullptr && ViewModel()->IsVisible.Value() && _target) Place();
    }

private:
    void Place() {
        struct Side {
            float Angle;     // degrees
            Vector2 Offset;  // as a share of the target's size
            bool IsFlipped;
        };
        static constexpr Side Sides[] = {{-90, {0, 0.5f}, false}, {90, {0, -0.5f}, false}, {0, {-0.5f, 0}, false},
                                         {180, {0.5f, 0}, true},  {-45, {0, 0.5f}, false}, {-135, {0, 0.5f}, true},
                                         {45, {0, -0.5f}, false}, {135, {0, -0.5f}, true}};
        const Side& side = Sides[static_cast<int>(_position)];
        arrow->AsUi()->PlaceAt(CentreOf(*_target));
        arrow->AsUi()->AnchoredPosition += side.Offset * _target->Size();
        arrow->SetLocalRotation(FromEuler({0, 0, side.Angle}));
        arrowImage->SetLocalScale({-1, side.IsFlipped ? -1 : 1, 1});
    }

    Transform* arrow = nullptr;
    Transform* arrowImage = nullptr;
    ClipPlayer* animation = nullptr;
    Ref<UiTransform> _target;
    TutorialArrowPosition _position = TutorialArrowPosition::Top;
    DESCRIBED(TutorialArrowView)
};
DESCRIBE(TutorialArrowView, arrow, arrowImage, animation)
const ViewRegistration<TutorialArrowView> s_arrow{"TutorialArrowView"};

/// Shows where to tap, over a darkened screen.
class TutorialPointView : public ComponentViewBase<TutorialPointViewModel> {
protected:
    void Bindings(Binder& bind, TutorialPointViewModel& model) override {
        bind(model.IsVisible, {this, [this](bool isVisible) {
                                   point->Object().SetActive(isVisible);
                                   background->Object().SetActive(isVisible);
                               }});
        bind(model.SnapToObject, {this, [this](SceneObject* target, Delegate<void()> show) {
                                      show();
                                      _target = target->GetUiTransform();
                                      point->AsUi()->PlaceAt(CentreOf(*_target));
                                  }});
    }
    void OnUpdate() override {
        if (ViewModel() != nullptr && ViewModel()->IsVisible.Value() && _target)
            point->AsUi()->PlaceAt(CentreOf(*_target));
    }

private:
    Transform* point = nullptr;
    Transform* background = nullptr;
    Ref<UiTransform> _target;
    DESCRIBED(TutorialPointView)
};
DESCRIBE(TutorialPointView, point, background)
const ViewRegistration<TutorialPointView> s_point{"TutorialPointView"};

class TutorialPopupView : public PopupViewBase<TutorialPopupViewModel> {
protected:
    void Bindings(Binder&, TutorialPopupViewModel&) override {}
    void OnBind() override {
        arrowView->Bind(ViewModel()->Arrow);
        pointView->Bind(ViewModel()->Point);
    }
    void OnUnbind() override {
        arrowView->Unbind();
        pointView->Unbind();
    }

private:
    TutorialArrowView* arrowView = nullptr;
    TutorialPointView* pointView = nullptr;
    DESCRIBED(TutorialPopupView)
};
DESCRIBE(TutorialPopupView, arrowView, pointView)
const ViewRegistration<TutorialPopupView> s_popup{"TutorialPopupView"};

}  // namespace
}  // namespace game
