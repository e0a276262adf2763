#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

#include "engine/input/InputControls.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/GestureArea.h"
#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/map/MapView.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"

namespace game {
namespace {

/// The full map: drag to move it, pinch or use the wheel to zoom, tap to mark a place.
class GameMenuView : public ScreenViewBase<GameMenuViewModel> {
protected:
    void Bindings(Binder& bind, GameMenuViewModel& model) override { bind(model.Districts, districtsRoot, true); }
    void OnBind() override {
        GameMenuViewModel& model = *ViewModel();
        mapView->Bind(model.Map);
        _binder(settingsButton, model.OpenSettings);
        _binder.Keep(quitButton->OnClick().Subscribe({this, &GameMenuView::OnQuit}));
        quitButton->Object().SetActive(!Application::IsPhone());  // a phone has its own button for that
        ComponentFactory->Build(model.DailyReward, dailyRewardRoot, false);
        _binder.Keep(gestureArea->OnTapped().Subscribe({this, &GameMenuView::OnMapClicked}));
        _binder.Keep(gestureArea->OnPinching().Subscribe({this, &GameMenuView::OnZooming}));
        _binder.Keep(gestureArea->OnDragging().Subscribe({this, &GameMenuView::OnDragging}));
        _binder.Keep(gestureArea->OnPinched().Subscribe({this, [&model] { model.OnMapZoomed.Execute(); }}));
        _binder.Keep(gestureArea->OnDragged().Subscribe({this, [&model] { model.OnMapDragged.Execute(); }}));
    }
    void OnEnabled() override {
        AskToQuit(false);
        StartRoutine(Begin());
    }

private:
    void OnQuit() {
        if (_isQuitAsked) return ViewModel()->Quit.Execute();
        AskToQuit(true);
    }
    void AskToQuit(bool isAsked) {
        _isQuitAsked = isAsked;
        quitButton->Object().GetInChildren<LocalizedLabel>()->SetTerm(isAsked ? "GameMenu/Sure" : "GameMenu/Quit");
    }
    Routine Begin() {
        Zoom(MapMinScale());  // the whole city
        mapView->Rect().AnchoredPosition = Vector2{0};
        mapScalePivot->AsUi()->PlaceAt(Vector2(gestureArea->GetTransform().Position()));
        co_await NextFrame{};
        mapView->Picture().Settle();
        OnDragging(Vector2(gestureArea->GetTransform().Position()) - Vector2(mapView->Picture().Position()));
    }
    void OnMapClicked(Vector2 place) {
        Vector2 onMap;
        if (!mapView->TryConvertScreenToMapPosition(place, onMap)) return;
        ViewModel()->TogglePlayerMarker.Execute(mapView->ConvertMapToWorldPosition(onMap));
    }
    void OnZooming(const Pinch& pinch) {
        // Each finger keeps its place on the map: it zooms around their middle before this movement, as the drag that
        // follows moves the map along. Moving the centre doesn't move the map itself.
        const Vector2 middle =
            (pinch.First.Position - pinch.First.Movement + pinch.Second.Position - pinch.Second.Movement) * 0.5f;
        UiTransform& view = mapView->Rect();
        view.Settle();
        const Vector2 place(view.Position());
        mapScalePivot->AsUi()->PlaceAt(FocusOf(middle));
        mapScalePivot->AsUi()->Settle();
        view.PlaceAt(place);
        Zoom(std::clamp(mapScalePivot->LocalScale().x * pinch.Scale, MapMinScale(), mapMaxScale));
        ClampMapToArea();
    }
    /// Keys have no place on the map: they zoom in on the hero, as long as he is in view. A gamepad uses the cross in
    /// the middle.
    Vector2 FocusOf(Vector2 place) const {
        if (InputControls::Device() == InputDevice::Gamepad) return place;
        const Vector2 middle(gestureArea->GetTransform().Position()), hero = mapView->PlayerPlace();
        Vector2 limits[4];
        mapAreaLimiter->AsUi()->Corners(limits);
        const bool isInPicture =
            hero.x > limits[0].x && hero.x < limits[2].x && hero.y > limits[0].y && hero.y < limits[2].y;
        return isInPicture && glm::length(place - middle) < 1 ? hero : place;
    }
    void Zoom(float scale) {
        mapScalePivot->SetLocalScale(Vector3{scale});
        constexpr float Growth = 0.25f;  // signs grow slightly with the map
        mapView->FrameSigns(std::pow(MapMinScale() / scale, 1 - Growth));
    }
    void OnDragging(Vector2 movement) {
        UiTransform& view = mapView->Rect();
        view.Settle();
        view.PlaceAt(Vector2(view.Position()) + movement);
        ClampMapToArea();
    }
    /// Rounded up to a tenth.
    float MapMinScale() const {
        const Vector2 area = mapAreaLimiter->AsUi()->Size() * Vector2(mapAreaLimiter->LocalScale());
        const UiTransform& map = mapView->Picture();
        const Vector2 whole = map.Size() * Vector2(map.LocalScale());
        return std::ceil(std::max(area.x / whole.x, area.y / whole.y) * 10) / 10;
    }
    void ClampMapToArea() {
        UiTransform& view = mapView->Rect();
        UiTransform& map = mapView->Picture();
        map.Settle();
        Vector2 shown[4], limits[4];
        map.Corners(shown);
        mapAreaLimiter->AsUi()->Corners(limits);
        Vector2 offset{0};
        for (int axis = 0; axis < 2; ++axis) {
            if (shown[0][axis] > limits[0][axis]) offset[axis] += limits[0][axis] - shown[0][axis];
            if (shown[2][axis] < limits[2][axis]) offset[axis] += limits[2][axis] - shown[2][axis];
        }
        if (offset != Vector2{0}) view.PlaceAt(Vector2(view.Position()) + offset);
    }

    Button* settingsButton = nullptr;
    Button* quitButton = nullptr;
    bool _isQuitAsked = false;
    Transform* dailyRewardRoot = nullptr;
    Transform* districtsRoot = nullptr;
    MapView* mapView = nullptr;
    GestureArea* gestureArea = nullptr;
    Transform* mapScalePivot = nullptr;
    Transform* mapAreaLimiter = nullptr;
    float mapMaxScale = 4;
    DESCRIBED(GameMenuView)
};
DESCRIBE(GameMenuView, settingsButton, quitButton, dailyRewardRoot, districtsRoot, mapView, gestureArea, mapScalePivot,
         mapAreaLimiter, mapMaxScale)
const ViewRegistration<GameMenuView> s_view{"GameMenuView"};

}  // namespace
}  // namespace game
