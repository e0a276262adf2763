#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Random.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/moveResource/MoveResourcePopupViewModel.h"

namespace game {
namespace {

/// Icons burst out of the place where something was earned and fly to its counter, each with its share.
class MoveResourcePopupView : public PopupViewBase<MoveResourcePopupViewModel> {
protected:
    void Bindings(Binder& bind, MoveResourcePopupViewModel& model) override {
        bind(model.MoveResources, {this, &MoveResourcePopupView::MoveResources});
    }

private:
    using ShareAction = Delegate<void(int)>;
    using DoneAction = Delegate<void()>;

    void MoveResources(MoveResourcesConfig config, ShareAction onShare, DoneAction onDone) {
        Object().SetActive(true);  // nothing else shows this window
        if (onDone) _doneActions.push_back(std::move(onDone));
        int count =
            std::min(config.amount,
                     static_cast<int>(std::floor(particlesCountCurve.Evaluate(static_cast<float>(config.amount)))));
        if (config.sourcePoint == nullptr || config.targetPoint == nullptr) count = 0;  // nowhere to fly
        if (count <= 0) {
            onShare(config.amount);
            if (_activeParticlesCount == 0) TellDone().Forget();
            return;
        }
        _activeParticlesCount += count;
        for (int i = 0; i < count; ++i) {
            const int rest = i == 0 ? config.amount % count : 0;
            Send(config, i, config.amount / count + rest, onShare);
        }
    }

    /// The shares arrive in the order they were sent.
    void Send(const MoveResourcesConfig& config, int index, int share, const ShareAction& onShare) {
        constexpr float Size = 54;                                   // canvas units
        constexpr float Burst = 0.25f, Flight = 0.45f, Gap = 0.07f;  // s
        SceneObject* object = SceneObject::Create("Resource", &GetTransform());
        auto* icon = object->Add<Image>();
        icon->SetSprite(config.resourceIcon);
        icon->IsTouchable = false;
        UiTransform& place = icon->Rect();
        place.SetSize(Vector2{Size});
        place.PlaceAt(Vector2(config.targetPoint->Position()));
        const Vector2 target = place.AnchoredPosition;
        place.PlaceAt(Vector2(config.sourcePoint->Position()));
        const Vector2 around = place.AnchoredPosition + Random::InsideUnitCircle() * splashEffectRadius;
        Tween::Sequence()
            .Append(Tween::AnchoredMove(place, around, Burst).SetEase(Ease::OutCubic))
            .AppendInterval(static_cast<float>(index) * Gap)
            .Append(Tween::AnchoredMove(place, target, Flight).SetEase(Ease::InCubic))
            .SetUnscaled()
            .OnComplete({this, [this, object = Ref<SceneObject>(object), share, onShare] {
                             object->Destroy();
                             onShare(share);
                             if (--_activeParticlesCount == 0) TellDone().Forget();
                         }});
    }

    /// Reports the end of all flights that were in the air together.
    Task<> TellDone() {
        constexpr float CollectDelay = 1;  // s
        std::vector<DoneAction> actions = std::exchange(_doneActions, {});
        co_await RealSeconds{CollectDelay};
        for (const DoneAction& action : actions) action();
    }

    AnimationCurve particlesCountCurve = AnimationCurve::Linear();  // depends on the amount
    Vector2 splashEffectRadius{90, 70};                             // canvas units
    int _activeParticlesCount = 0;
    std::vector<DoneAction> _doneActions;
    DESCRIBED(MoveResourcePopupView)
};
DESCRIBE(MoveResourcePopupView, particlesCountCurve, splashEffectRadius)
const ViewRegistration<MoveResourcePopupView> s_view{"MoveResourcePopupView"};

}  // namespace
}  // namespace game
