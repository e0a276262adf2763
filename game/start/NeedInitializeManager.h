#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitializeManager.h"

namespace game {

/// The first of the services that are initialised after login: tells those that came earlier that this has begun.
class NeedInitializeManager final : public Implements<INeedInitializeManager> {
public:
    bool IsInitialized() const override { return _isInitialized; }
    Event<>& OnInitialize() override { return _onInitialize; }
    void Initialize() override {
        _isInitialized = true;
        _onInitialize();
    }

private:
    bool _isInitialized = false;
    Event<> _onInitialize;
};

}  // namespace game
