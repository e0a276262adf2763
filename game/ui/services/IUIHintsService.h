#pragma once
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

/// Words that rise from a place and fade.
class IUIHintsService {
public:
    virtual ~IUIHintsService() = default;
    virtual void Show(Vector3 position, const std::string& text) = 0;  // a term
    virtual void Show(const Ref<Transform>& widget, const std::string& text) = 0;
};

}  // namespace game
