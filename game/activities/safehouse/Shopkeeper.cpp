/*
 * Drives two animator parameters from shot signals. OnShot starts the duck and sets the time when
 * it may end, and OnUpdate ends it once that time has passed.
 */
#include "engine/animation/Animator.h"
#include "engine/base/Type.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/units/animator/UnitAnimatorUtility.h"

namespace game {
namespace {

using namespace engine;

/// A seller at home ducks behind the counter while the player shoots.
class Shopkeeper : public Component {
public:
    void Construct(SignalBus* signalBus) { _shots = signalBus->Listen<UnitShootSignal>({this, &Shopkeeper::OnShot}); }

protected:
    void OnUpdate() override {
        if (_isDucking && Clock::Time() > _calmTime) Duck(false);
    }

private:
    void OnShot(const UnitShootSignal&) {
        constexpr float Fright = 3;  // s
        if (!IsActiveAndEnabled()) return;
        // Another shot moves the end further away: shots at 10 s and 12 s keep him down until the
        // first update after 15 s.
        _calmTime = Clock::Time() + Fright;
        if (!_isDucking) Duck(true);
    }
    void Duck(bool ducks) {
        constexpr int Cower = 0;
        _isDucking = ducks;
        // There must be an Animator for GetInChildren to find, since the result is used at once.
        auto* animator = Object().GetInChildren<Animator>();
        animator->SetInt(UnitAnimatorUtility::ShockIdHash, Cower);
        animator->SetBool(UnitAnimatorUtility::IsShockedHash, ducks);
    }

    Subscription _shots;
    bool _isDucking = false;
    float _calmTime = 0;  // game time

    DESCRIBED(Shopkeeper)
};
DESCRIBE(Shopkeeper)

}  // namespace
}  // namespace game
