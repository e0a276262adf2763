#include "game/ui/widgets/TriggerScrollController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace game {

void TriggerScrollController::AddElement(const ScrollElementData& data) {
    SceneObject* object = SceneObject::Clone(scrollElement->Object(), scrollContainer.Get());
    object->SetActive(true);
    auto* element = object->Get<IElement>();
    element->Init(data);
    _elements.emplace_back(element);
}
void TriggerScrollController::PlaceElements() {
    for (int i = 0; i < CountElements(); ++i) {
        Vector2& place = _elements[static_cast<std::size_t>(i)]->Object().GetUiTransform()->AnchoredPosition;
        place[Axis()] = -OffsetOf(i);
    }
    _active = true;
}

void TriggerScrollController::Reset() {
    _active = false;
    _state = ScrollState::Default;
    _speed = 0;
    for (auto element = _elements.rbegin(); element != _elements.rend(); ++element) {
        if (*element) (*element)->Object().Destroy();
    }
    _elements.clear();
    _distance.clear();
    _selectedElementId = std::numeric_limits<int>::min();
}

/// The strip's offset when this element is in the middle. The first element is on the left, or at the top.
float TriggerScrollController::OffsetOf(int index) const {
    float middle = static_cast<float>(CountElements() - 1) / 2;
    float offset = elementDistance * (middle - static_cast<float>(index));
    return aligment == AligmentType::Horizontal ? offset : -offset;
}

IElement* TriggerScrollController::SelectedElement() const {
    bool isThere = _selectedElementId >= 0 && _selectedElementId < CountElements();
    return isThere ? _elements[static_cast<std::size_t>(_selectedElementId)].Get() : nullptr;
}

void TriggerScrollController::SetSelectedElementId(int id) {
    if (id == _selectedElementId) return;
    if (IElement* old = SelectedElement()) old->UnSelect();
    _selectedElementId = id;
    if (IElement* now = SelectedElement()) now->Select();
    _setSelectedEvents();
}

void TriggerScrollController::SetIndexAndPosition(int index) {
    if (index < 0 || index >= CountElements()) index = 0;
    SetSelectedElementId(index);
    scrollContainer->AnchoredPosition[Axis()] = OffsetOf(index);
    _state = ScrollState::Default;
}

void TriggerScrollController::MoveToElement(int index) {
    SetSelectedElementId(index);
    _state = ScrollState::MoveToConcrete;
}

void TriggerScrollController::OnBeginDrag(const PointerEvent& /*event*/) {
    if (_active) _state = ScrollState::Move;
}
void TriggerScrollController::OnDrag(const PointerEvent& event) {
    if (!_active) return;
    float way = swipeSpeed * event.Movement[Axis()] * Clock::RealDelta();
    if (inertia) _speed = Clamp(way, -inertiaLimit, inertiaLimit);
    MoveStrip(way);
}
void TriggerScrollController::OnEndDrag(const PointerEvent& /*event*/) {
    if (_active) _state = ScrollState::Default;
}

void TriggerScrollController::MoveStrip(float way) {
    // The farther it is from any element, the less it moves.
    if (_minDistance > elementDistance / 2) way *= Clamp01(1 - _minDistance / elementDistance);
    scrollContainer->AnchoredPosition[Axis()] += way;
}

void TriggerScrollController::MeasureDistances() {
    float strip = scrollContainer->AnchoredPosition[Axis()];
    _distance.clear();
    for (int i = 0; i < CountElements(); ++i) _distance.push_back(std::abs(strip - OffsetOf(i)));
    if (!_distance.empty()) _minDistance = *std::min_element(_distance.begin(), _distance.end());
}

void TriggerScrollController::OnFixedUpdate() {
    if (!_active || _elements.empty()) return;
    MeasureDistances();
    auto nearest = [&] {
        return static_cast<int>(std::min_element(_distance.begin(), _distance.end()) - _distance.begin());
    };
    switch (_state) {
        case ScrollState::Idle:
            break;
        case ScrollState::Move:
            SetSelectedElementId(nearest());
            break;
        case ScrollState::Default:
            SetSelectedElementId(nearest());
            StepDefault();
            break;
        case ScrollState::MoveToNext:
            Settle();
            if (_minDistance == 0) _state = ScrollState::Default;
            break;
        case ScrollState::MoveToConcrete:
            Settle();
            if (_distance.at(static_cast<std::size_t>(_selectedElementId)) <= minDistanceForMoveToElement) {
                _state = ScrollState::Default;
            }
            break;
    }
    for (std::size_t i = 0; i < _elements.size(); ++i) {
        if (_elements[i]) _elements[i]->UpdateDistanceToCenter(_distance[i] / elementDistance);
    }
}

void TriggerScrollController::StepDefault() {
    bool isAtBorder = _selectedElementId == 0 || _selectedElementId == CountElements() - 1;
    if (_speed != 0) {
        ApplyInertia();
    } else if (enableCenterSelected || isAtBorder) {
        Settle();
    }
}

void TriggerScrollController::ApplyInertia() {
    if (_minDistance >= elementDistance * borderStopper) {
        _speed = 0;
        return;
    }
    _speed = MoveTowards(_speed, 0, inertiaFactor);
    MoveStrip(_speed);
}

void TriggerScrollController::Settle() {
    float& place = scrollContainer->AnchoredPosition[Axis()];
    float target = OffsetOf(_selectedElementId), step = Clock::FixedStep() * scrollSpeed;
    place = lerp ? Lerp(place, target, step) : MoveTowards(place, target, step);
}

void ScrollController::StepDefault() { Settle(); }

void ScrollElementButtonController::Init(const ScrollElementData& /*data*/) {
    Object().GetInChildren<Button>()->OnClick().Add({this, &ScrollElementButtonController::Click});
}

DESCRIBE(IElement)
DESCRIBE_DERIVED(ScrollElementButtonController, IElement)
DESCRIBE(TriggerScrollController, aligment, scrollContainer, scrollElement, scrollSpeed, swipeSpeed,
         minDistanceForMoveToElement, lerp, inertia, inertiaFactor, inertiaLimit, borderStopper, elementDistance,
         enableCenterSelected)
DESCRIBE_DERIVED(ScrollController, TriggerScrollController)

}  // namespace game
