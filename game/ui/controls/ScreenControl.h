#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Something on the screen that works like a key or a stick: it writes to a path of the input controls, and whatever is
/// bound to that path can't tell the difference. Hidden, it lets go.
class ScreenControl : public Component {
public:
    virtual const std::string& ControlPath() const = 0;

protected:
    void OnDisabled() override { SendDefaultValue(); }
    void SendValue(Vector2 value);  // of a key: 1 or 0, and nothing
    void SendDefaultValue() { SendValue(Vector2{0}); }

private:
    DESCRIBED(ScreenControl)
};

}  // namespace game
