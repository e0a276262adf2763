#pragma once
#include <concepts>
#include <limits>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/widgets/IElement.h"

namespace game {

enum class AligmentType { Horizontal = 0, Vertical = 1 };
DESCRIBE_ENUM(AligmentType, Horizontal, Vertical)
enum class ScrollState { Idle = 0, Move = 1, Default = 2, MoveToNext = 3, MoveToConcrete = 4 };

/// A row or column that is moved by swipes and settles on the element closest to the middle. Lengths are in canvas
/// units.
class TriggerScrollController : public Component,
                                public IBeginDragHandler,
                                public IDragHandler,
                                public IEndDragHandler {
public:
    AligmentType aligment = AligmentType::Vertical;
    Ref<UiTransform> scrollContainer;  // the strip that moves; centred on its anchors
    Ref<IElement> scrollElement;       // each element is a copy of it
    float scrollSpeed = 10;            // when settling: shares per second, or units per second without lerp
    float swipeSpeed = 60;             // units per second for each pixel of finger movement
    float minDistanceForMoveToElement = 5;
    bool lerp = true;
    bool inertia = true;
    float inertiaFactor = 1;     // units of speed lost in each fixed step
    float inertiaLimit = 60;     // units per fixed step
    float borderStopper = 0.5f;  // inertia ends this far from any element, as a share of elementDistance
    float elementDistance = 100;
    bool enableCenterSelected = true;

    /// Rebuilds it, with an element for each of these.
    template <std::derived_from<ScrollElementData> Data> void InitScrollContainer(const std::vector<Data>& items) {
        Reset();
        for (const Data& item : items) AddElement(item);
        PlaceElements();
    }
    void Reset();

    Event<>& SetSelectedEvents() { return _setSelectedEvents; }
    int CountElements() const { return static_cast<int>(_elements.size()); }
    int SelectedElementId() const { return _selectedElementId; }
    void SetSelectedElementId(int id);
    IElement* SelectedElement() const;
    float MinDistance() const { return _minDistance; }
    float Speed() const { return _speed; }
    bool Active() const { return _active; }
    void SetActive(bool active) { _active = active; }
    void SetIndexAndPosition(int index);  // without moving there; an invalid index means the first
    void MoveToElement(int index);
    ScrollState State() const { return _state; }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnFixedUpdate() override;
    virtual void StepDefault();
    void MeasureDistances();
    void Settle();

private:
    void AddElement(const ScrollElementData& data);
    void PlaceElements();
    int Axis() const { return aligment == AligmentType::Horizontal ? 0 : 1; }
    float OffsetOf(int index) const;
    void MoveStrip(float way);
    void ApplyInertia();

    std::vector<Ref<IElement>> _elements;
    std::vector<float> _distance;
    float _minDistance = 0;
    int _selectedElementId = std::numeric_limits<int>::min();
    float _speed = 0;
    ScrollState _state = ScrollState::Default;
    bool _active = true;
    Event<> _setSelectedEvents;
    DESCRIBED(TriggerScrollController)
};

/// A carousel without inertia: it always settles.
class ScrollController : public TriggerScrollController {
protected:
    void StepDefault() override;
    DESCRIBED(ScrollController)
};

}  // namespace game
