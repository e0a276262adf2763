#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class DamageObject;

/// Keeps a unit's last hit, for inspection.
class DamageViewUtility : public Component {
public:
    void SetAttack(const DamageObject* lastAttack);
    const DamageObject* LastAttack() const { return _lastAttack; }

protected:
    void OnDestroyed() override;

private:
    DamageObject* _lastAttack = nullptr;
    DESCRIBED(DamageViewUtility)
};

}  // namespace game
