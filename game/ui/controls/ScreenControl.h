#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// An on-screen stand-in for a key or a stick: it writes to a path of the input controls, and anything bound to that
/// path can't tell the difference. When hidden, it lets go.
class ScreenControl : public Component {
public:
    virtual const std::string& ControlPath() const = 0;

protected:
    void OnDisabled() override { SendDefaultValue(); }
    void SendValue(Vector2 value);  // for a key: {1, 0} or {0, 0}
    void SendDefaultValue() { SendValue(Vector2{0}); }

private:
    DESCRIBED(ScreenControl)
};

}  // namespace game
