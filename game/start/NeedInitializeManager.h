#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitializeManager.h"

namespace game {

/// Initialised first after login: tells services created earlier that initialisation has begun.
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
