#pragma once
#include "game/common/Singletone.h"

namespace game {

/// The current frame rate, whatever the time scale.
class FpsMonitor : public Singletone<FpsMonitor> {
public:
    static void Initialize() { Instance().Object().SetName("FpsMonitor"); }
    float CurrentFPS() const { return _currentFPS; }

protected:
    void OnCreated() override { Object().KeepAcrossScenes(); }
    void OnUpdate() override;

private:
    float _currentFPS = 0;
};

}  // namespace game
