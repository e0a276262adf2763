#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiTransform.h"
#include "game/common/CameraUtility.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/moveResource/IncomeView.h"
#include "game/ui/popups/moveResource/MoveResourcePopupViewModel.h"

namespace game {
namespace {

/// Shows money earned in the street above the player's head.
class CashIncomeView : public PopupViewBase<CashIncomeViewModel> {
protected:
    void Bindings(Binder& bind, CashIncomeViewModel& model) override {
        bind(model.PlayerHeadPosition, {this, [this](const Ref<Transform>& head) { _playerHeadPosition = head; }});
        const auto showIncome = [this](int cash) {
            _cashFollowPlayer = true;
            _cash->SetIsVisible(true);
            _cash->PlayCashAnimation(cash, nullptr, nullptr);
        };
        bind(model.VisualizeCashIncome, {this, showIncome});
    }
    void OnBind() override {
        ViewModel()->CashSpawnAnchor.SetValue(&_cash->GetTransform());
        const auto onCollect = [this] {
            _cashFollowPlayer = false;
            ViewModel()->PlayCollectEffect.Execute();
        };
        _binder.Keep(_cash->PlayCollectEffect().Subscribe({this, onCollect}));
    }
    void OnStart() override {
        if (!_cashFollowPlayer) _cash->SetIsVisible(false);
    }
    void OnLateUpdate() override {
        const Camera* camera = CameraUtility::Main();
        const Canvas* canvas = GetTransform().AsUi()->NearestCanvas();
        if (!_cashFollowPlayer || _playerHeadPosition == nullptr || camera == nullptr || canvas == nullptr) return;
        constexpr float Haste = 5;  // 1/s
        const Vector2 head{camera->WorldToScreen(_playerHeadPosition->Position())};
        const Vector2 target = head + Vector2(_headOffset) * canvas->ScaleFactor();
        const Vector2 now{_cashRoot->Position()};
        _cashRoot->AsUi()->PlaceAt(now + (target - now) * std::clamp(Clock::Delta() * Haste, 0.0f, 1.0f));
    }

private:
    IncomeView* _cash = nullptr;
    Transform* _cashRoot = nullptr;
    Vector3 _headOffset{0, 60, 0};  // canvas units
    Ref<Transform> _playerHeadPosition;
    bool _cashFollowPlayer = false;
    DESCRIBED(CashIncomeView)
};
DESCRIBE(CashIncomeView, _cash, _cashRoot, _headOffset)
const ViewRegistration<CashIncomeView> s_view{"CashIncomeView"};

}  // namespace
}  // namespace game
