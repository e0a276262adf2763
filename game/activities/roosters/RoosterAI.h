#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/roosters/GameTimer.h"

namespace game {
using namespace engine;

class RoosterObject;

/// Controls the enemy's rooster.
class RoosterAI : public Component {
public:
    bool IsEnemy() const { return _isEnemy; }
    void SetIsEnemy(bool isEnemy) { _isEnemy = isEnemy; }
    void Execute();  // makes one decision

protected:
    void OnCreated() override;

private:
    bool CanAttack() const;
    void TryDodge();

    RoosterObject* rooster = nullptr;
    GameTimer _retreat;
    bool _isEnemy = false;

    DESCRIBED(RoosterAI)
};

}  // namespace game
