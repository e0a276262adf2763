#pragma once
#include "game/common/Singletone.h"

namespace game {

/// Ends all tweens when it is switched off or destroyed.
class TweenCleaner : public Singletone<TweenCleaner> {
public:
    void Initialize();

protected:
    void OnDisabled() override;
};

}  // namespace game
