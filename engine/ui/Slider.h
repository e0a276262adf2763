#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class Image;

class Slider : public Component, public IPointerDownHandler, public IDragHandler {
public:
    float Min = 0, Max = 1;
    bool IsInteractable = true;
    Ref<Image> fill;        // grows with the value
    Ref<Transform> handle;  // at the end of the fill

    float Value() const { return _value; }
    void SetValue(float value);  // also reported, unless equal
    float NormalizedValue() const { return Max > Min ? (_value - Min) / (Max - Min) : 0; }
    Event<float>& OnChanged() { return _onChanged; }

    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

protected:
    void OnCreated() override;

private:
    void Follow(const PointerEvent& event);
    void Show();
    float _value = 0;
    Event<float> _onChanged;
    DESCRIBED(Slider)
};

/// Moves its content with the finger, lets it glide on afterwards, and pulls it back if it went too far. A new touch
/// stops it.
class ScrollView : public Component,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
public:
    Transform* content = nullptr;
    bool IsHorizontal = false, IsVertical = true;
    float WheelStep = 90;  // canvas units per notch

    float Position() const;  // 1: at the top, or at the left; 0: at the other end
    void SetPosition(float position);
    Vector2 Room() const;  // how much larger the content is
    void StopMoving() { _speed = Vector2{0}; }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnUpdate() override;

private:
    Vector2 Beyond(Vector2 place) const;  // how far this place is out of range
    bool IsTouchedNow() const;
    Vector2 _speed{0};  // canvas units per second
    bool _isDragged = false;
    bool _isCarried = false;  // the finger moved in this frame
    DESCRIBED(ScrollView)
};

}  // namespace engine
