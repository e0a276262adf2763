#include <algorithm>
#include <cmath>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"
#include "game/ui/widgets/KeepsSignsOff.h"
#include "game/ui/widgets/ScreenPositionUtility.h"

namespace game {
namespace {

/// Shown over its target while that is in view; otherwise on an ellipse just inside the screen's edge, in its
/// direction.
class SimpleIndicatorView : public ComponentViewBase<SimpleIndicatorViewModel> {
public:
    bool IsHidden() const { return _isHide; }
    bool IsAtEdge() const { return _isAtEdge; }
    /// Puts it into its place, where it covers none of the boxes.
    void Place(const Camera& camera, Vector2 canvasSize, std::span<const Rect> boxes) {
        const Vector3 view = camera.WorldToView(_currentPosition);
        const Vector2 half = canvasSize * 0.5f, fromMiddle = Vector2(view) * canvasSize - half;
        _isAtEdge = !IsInPicture(view) && !IsInPicture(camera.WorldToView(_currentPosition - Body));
        directionArrow->Object().SetActive(_isAtEdge && _showArrow);
        icon->SetEnabled(_isAtEdge ? _showOffScreen : !_hideIconOnScreen);
        Vector2 place = fromMiddle;
        if (_isAtEdge) {
            Vector3 way{fromMiddle.x, fromMiddle.y, view.z};
            if (view.z <= 0) {  // as on a compass: someone behind and higher up would otherwise seem to be ahead
                const Vector3 seen = camera.GetTransform().ToLocal(_currentPosition);
                way = {seen.x, seen.z, 1};
            }
            float angle = 0;
            const Vector2 margin = iconSize + (_showArrow ? arrowOffset : Vector2{0});
            place = ScreenPositionUtility::GetOffScreenPosition((canvasSize - margin) * 0.5f, way, angle);
            const float hero =
                camera.Shown.IsSomebody() ? camera.WorldToView(camera.Shown.Middle).x * canvasSize.x - half.x : 0;
            place = screenBoundsOffset + OnEllipse(place, half - ellipseOffset - margin * 0.5f);
            place = OffBoxes(BesideHero(place, hero), boxes);
            directionArrow->SetLocalRotation(AngleAxis(angle * DegreesPerRadian - 90, {0, 0, 1}));
        } else if (const float top = half.y - iconSize.y; place.y > top) {
            place = OffBoxes({place.x, top}, boxes);  // somebody close by, whose sign would be above the picture
        }
        GetTransform().AsUi()->AnchoredPosition = place;
    }
    /// Whether the other one, also at the edge, stands for this one: it is alike, and close by.
    bool IsCoveredBy(const SimpleIndicatorView& other) const {
        const float near = (_isCovered ? 2.0f : 1.7f) * iconSize.x;  // two values, or it would flicker
        return other.icon->Sprite == icon->Sprite &&
               Distance(other.GetTransform().AsUi()->AnchoredPosition, GetTransform().AsUi()->AnchoredPosition) < near;
    }
    /// Fades out or in.
    void SetCovered(bool isCovered) {
        _isCovered = isCovered;
        constexpr float FadeSpeed = 5;  // 1/s
        const float alpha = isCovered ? 0 : 1;
        const float step = std::exchange(_isToAppear, false) ? 1 : FadeSpeed * Clock::RealDelta();
        CanvasGroup* group = ViewGroup();
        if (group != nullptr) group->Alpha += std::clamp(alpha - group->Alpha, -step, step);
    }

protected:
    void Bindings(Binder& bind, SimpleIndicatorViewModel& model) override {
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.ShowOffScreen, {this, [this](bool isShown) { _showOffScreen = isShown; }});
        bind(model.HideIconOnScreen, {this, [this](bool isHidden) { _hideIconOnScreen = isHidden; }});
        bind(model.IsHide, {this, &SimpleIndicatorView::SetHidden});
        bind(model.ShowArrow, {this, [this](bool isShown) { _showArrow = isShown; }});
        bind(model.Position, {this, [this](const Vector3& position) { _currentPosition = position; }});
        bind(model.IconSize, {this, [this](const Vector2& size) { icon->GetTransform().AsUi()->SetSize(size); }});
        bind(model.ArrowColor, {arrowImage, &Image::SetColor});
        bind(model.IconColor, {icon, &Image::SetColor});
        bind(model.ShowText, {this, [this](bool isShown) { text->Object().SetActive(isShown); }});
        bind(model.Text, {text, [this](const std::string& words) { text->SetText(words); }});
    }
    void OnBind() override {
        // Stays invisible until its first update has placed it, or it would flash up at its old place.
        if (CanvasGroup* group = ViewGroup()) group->Alpha = 0;
        _isToAppear = false;
    }

private:
    void SetHidden(const bool& isHidden) {
        _isHide = isHidden;
        _isToAppear = !isHidden;
        if (CanvasGroup* group = isHidden ? ViewGroup() : nullptr) group->Alpha = 0;
    }

    static constexpr Vector3 Body{0, 1.5f, 0};  // m from the sign down to the body
    static bool IsInPicture(Vector3 view) {
        return view.z > 0 && view.x >= 0 && view.x < 1 && view.y >= 0 && view.y < 1;
    }
    /// The hero stands at the lower edge, at this `x`. While the target is right behind him, its sign stays on one
    /// side.
    Vector2 BesideHero(Vector2 place, float x) {
        const float beside = place.x - x;
        if (place.y > 0 || std::abs(beside) >= heroWidth) {
            _side = 0;
            return place;
        }
        if (_side == 0 || std::abs(beside) > heroWidth / 4) _side = beside < 0 ? -1.0f : 1.0f;
        return {x + _side * heroWidth, place.y};
    }
    /// Below a box in the upper half, above one in the lower half. Where the next box is in the way there, beside both.
    static Vector2 OffBoxes(Vector2 place, std::span<const Rect> boxes) {
        const auto covering = [boxes](Vector2 at) {
            return std::ranges::find_if(boxes, [at](const Rect& box) { return box.Overlaps({at, Vector2{0}}); });
        };
        auto box = covering(place);
        if (box == boxes.end()) return place;
        const Vector2 past{place.x, box->Centre().y > 0 ? box->Min.y : box->Max().y};
        if (covering(past) == boxes.end()) return past;
        const bool isLeft = place.x < 0;
        for (; box != boxes.end(); box = covering(place)) place.x = isLeft ? box->Max().x : box->Min.x;
        return place;
    }
    /// Where the line from the middle to this point meets the ellipse with these half axes.
    static Vector2 OnEllipse(Vector2 point, Vector2 axes) {
        const float a = axes.x, b = axes.y;
        const float x = point.x * a * b / std::sqrt(a * a * point.y * point.y + b * b * point.x * point.x);
        const float limit = std::sqrt(std::max(b * b - b * b * x * x / (a * a), 0.0f));
        return {x, std::clamp(point.y, -limit, limit)};
    }

    Image* icon = nullptr;
    Transform* directionArrow = nullptr;
    Image* arrowImage = nullptr;
    Text* text = nullptr;
    Vector2 arrowOffset{0}, iconSize{0}, screenBoundsOffset{0}, ellipseOffset{0};  // canvas units
    float heroWidth = 0;  // how far signs at the lower edge keep from him
    float _side = 0;      // -1 or 1 beside the hero, 0 anywhere else
    bool _showOffScreen = false, _hideIconOnScreen = false, _showArrow = false, _isHide = false;
    bool _isToAppear = false;  // once it has been placed
    bool _isAtEdge = false, _isCovered = false;
    Vector3 _currentPosition{0};

    DESCRIBED(SimpleIndicatorView)
};
DESCRIBE(SimpleIndicatorView, icon, directionArrow, arrowImage, text, arrowOffset, iconSize, screenBoundsOffset,
         ellipseOffset, heroWidth)
const ViewRegistration<SimpleIndicatorView> s_indicator{"SimpleIndicatorView"};

class IndicatorsPopupView : public PopupViewBase<IndicatorsPopupViewModel> {
protected:
    void Bindings(Binder& bind, IndicatorsPopupViewModel& model) override {
        bind(model.SimpleIndicators, indicators, true);
        bind(model.AreInvisible, {this, [this](bool areInvisible) { indicators->Object().SetActive(!areInvisible); }});
    }
    /// One sign at the edge stands for all who are in that direction, or a dozen officers would fill it.
    void OnUpdate() override {
        constexpr float Reach = 64;  // canvas units round the middle of a sign
        const Camera* camera = Camera::Main();
        const Canvas* canvas = GetTransform().AsUi()->NearestCanvas();
        if (camera == nullptr || canvas == nullptr || !indicators->Object().IsActive()) return;
        _boxes.clear();
        _atEdge.clear();
        KeepsSignsOff::AddBoxes(*indicators->AsUi(), Reach, _boxes);
        for (int i = 0; i < indicators->ChildCount(); ++i) {
            auto* sign = indicators->Child(i)->Object().Get<SimpleIndicatorView>();
            if (sign == nullptr || sign->IsHidden() || !sign->Object().IsActive()) continue;
            sign->Place(*camera, canvas->GetTransform().AsUi()->Size(), _boxes);
            const bool isCovered = sign->IsAtEdge() && std::ranges::any_of(_atEdge, [sign](const auto* other) {
                                       return sign->IsCoveredBy(*other);
                                   });
            sign->SetCovered(isCovered);
            if (sign->IsAtEdge() && !isCovered) _atEdge.push_back(sign);
        }
    }

private:
    Transform* indicators = nullptr;
    std::vector<Rect> _boxes;  // what signs keep off, like the next one only used in an update
    std::vector<const SimpleIndicatorView*> _atEdge;

    DESCRIBED(IndicatorsPopupView)
};
DESCRIBE(IndicatorsPopupView, indicators)
const ViewRegistration<IndicatorsPopupView> s_view{"IndicatorsPopupView"};

}  // namespace
}  // namespace game
