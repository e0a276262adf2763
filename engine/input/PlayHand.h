#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace engine {

/// The player's hand in play scripts: holds the buttons of actions, pushes the stick and turns the view. By default it
/// writes to the controls; a thumb on the screen can replace it.
class PlayHand {
public:
    virtual ~PlayHand() = default;
    virtual void Hold(const std::string& action, bool isDown);
    virtual void Push(Vector2 stick);
    virtual void Turn(Vector2 movement);       // of a mouse, in this frame
    virtual float Delay() const { return 0; }  // s from seeing something to acting on it

    static PlayHand& Now();
    static void Use(PlayHand* hand);  // nullptr: back to the controls
};

}  // namespace engine
