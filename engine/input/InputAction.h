#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

/// What a path drives: the whole value, or one direction of it.
enum class InputPart : std::uint8_t { Whole, Up, Down, Left, Right };
DESCRIBE_ENUM(InputPart, Whole, Up, Down, Left, Right)
struct InputBinding {
    std::string Path;
    InputPart Part = InputPart::Whole;
    float Scale = 1;
    bool IsSpeed = false;  // a stick that moves something: so much per second
    DESCRIBED(InputBinding)
};

enum class InputInteraction : std::uint8_t { None, Hold };
DESCRIBE_ENUM(InputInteraction, None, Hold)

/// Something that a player can do, whatever he presses for it. An asset below content/input/.
class InputAction {
public:
    std::string Name;
    std::vector<InputBinding> Bindings;  // the first one is the one that on-screen controls write to
    InputInteraction Interaction = InputInteraction::None;
    float HoldTime = 0.4f;  // s, until a press counts as held

    /// The strongest of its bindings; in length at most 1, but for movements.
    Vector2 Value() const;
    bool IsPressed() const { return _isPressed; }

    // Raised at the start of a frame. With a hold, performed means that it was held long enough; without, that it
    // began.
    Event<InputInteraction>& OnStarted() { return _onStarted; }
    Event<InputInteraction>& OnPerformed() { return _onPerformed; }
    Event<InputInteraction>& OnCancelled() { return _onCancelled; }

    static InputAction* Find(std::string_view name);  // nullptr when there is none
    /// The hands of a play script: moves the first control that is bound, or the gamepad's once they hold one, so that
    /// this becomes the value. A stick turns no faster than it can.
    void Play(Vector2 value) const;
    static void PlayByGamepad(bool isHeld);
    static void UpdateAll();

private:
    void Update();
    Event<InputInteraction> _onStarted, _onPerformed, _onCancelled;
    bool _isPressed = false;
    bool _isPerformed = false;
    float _pressedAt = 0;

    DESCRIBED(InputAction)
};

}  // namespace engine
