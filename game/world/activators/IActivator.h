/*
 * Lets users of an activator read its state and hear of changes without knowing what decides them.
 */
#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

class IActivator {
public:
    virtual ~IActivator() = default;
    virtual Event<bool>& OnChangeState() = 0;
    virtual bool IsActive() const = 0;
};

}  // namespace game
