#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

/// The part of the value that a path controls: all of it, or one direction.
enum class InputPart : std::uint8_t { Whole, Up, Down, Left, Right };
DESCRIBE_ENUM(InputPart, Whole, Up, Down, Left, Right)
struct InputBinding {
    std::string Path;
    InputPart Part = InputPart::Whole;
    float Scale = 1;
    bool IsSpeed = false;  // for a stick that moves something: its value is per second
    DESCRIBED(InputBinding)
};

enum class InputInteraction : std::uint8_t { None, Hold };
DESCRIBE_ENUM(InputInteraction, None, Hold)

/// Something a player can do, whichever control he uses. An asset in content/input/.
class InputAction {
public:
    std::string Name;
    std::vector<InputBinding> Bindings;  // on-screen controls write to the first one
    InputInteraction Interaction = InputInteraction::None;
    float HoldTime = 0.4f;  // s, until a press counts as held

    /// The strongest of its bindings; of length 1 at most, except for movements.
    Vector2 Value() const;
    bool IsPressed() const { return _isPressed; }

    // Raised at the start of a frame. Performed means held long enough if there is a hold, otherwise that the press
    // began.
    Event<InputInteraction>& OnStarted() { return _onStarted; }
    Event<InputInteraction>& OnPerformed() { return _onPerformed; }
    Event<InputInteraction>& OnCancelled() { return _onCancelled; }

    static InputAction* Find(std::string_view name);  // nullptr if there is none
    /// For play scripts: sets the first bound control, or the gamepad's while the script plays with one, so that the
    /// action has this value. A stick turns no faster than it really can.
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
