#pragma once
#include "engine/scene/Component.h"
#include "game/common/routines/ICoroutineContainer.h"

namespace engine {
struct ResetHook;
}

namespace game {

/// Hosts routines for code without a component of its own. Survives scene loads.
class CoroutineRunnerRoot : public Component, public ICoroutineRunner {
public:
    static CoroutineRunnerRoot& Instance();

    bool IsExist() const override;
    bool IsActive() const override { return _isActive; }
    Routine StartCoroutine(Routine routine) override { return StartRoutine(std::move(routine)); }
    void StopCoroutine(Routine routine) override { routine.Stop(); }
    ICoroutineContainer* GetContainer() override;
    /// Stops it and removes its listeners.
    void ReturnContainer(ICoroutineContainer* container) override;

private:
    static CoroutineRunnerRoot* CreateInstance();
    static void PrewarmContainers(int amount);
    static const ResetHook s_reset;
    void OnCreated() override { _isActive = true; }
    void OnEnabled() override { _isActive = true; }
    void OnDisabled() override { _isActive = false; }

    bool _isActive = true;
};

}  // namespace game
