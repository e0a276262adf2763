/*
 * Adds to the initialisation call a flag to query and an event to subscribe to.
 */
#pragma once
#include "engine/base/Event.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class INeedInitializeManager : public Extends<INeedInitialize> {
public:
    virtual bool IsInitialized() const = 0;
    virtual Event<>& OnInitialize() = 0;
};

}  // namespace game
