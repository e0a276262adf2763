// Spreads the wings of somebody falling, and folds them on the ground.
#include "engine/animation/HumanBone.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/WingsSuit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// On the same object as the suit, a child of a skin.
class WingsSuitFlight : public Component {
protected:
    void OnStart() override {
        _suit = Object().Get<IWingsSuit>();
        const auto* skin = Object().GetInParents<IUnitAnimator>(true);
        Transform* back = skin == nullptr ? nullptr : skin->GetBone(HumanBone::UpperChest);
        if (back != nullptr) GetTransform().SetParent(back, false);
        // Starts folded: with the default attackAngle, straight up is beyond it, so the suit takes
        // its full upward pose.
        _suit->SetTilt(_tilt);
    }
    void OnLateUpdate() override {
        constexpr float FullTrail = 14;  // m/s
        constexpr float Quickness = 5;   // 1/s
        const auto* unit = Object().GetInParents<IUnit>(true);
        const bool falls = unit != nullptr && unit->Body() != nullptr && unit->State() != nullptr && IsInAir(*unit);
        // Once folded there is nothing left to ease, so the suit isn't touched until the next
        // fall.
        if (!falls && _power == 0) return;  // folded
        const Vector3 velocity = falls ? unit->Body()->Velocity() : Vector3{0};
        // At 0.02 s a frame this covers a tenth of the remaining way; the clamp keeps a frame
        // longer than 0.2 s from overshooting.
        const float share = Clamp01(Quickness * Clock::Delta());
        _tilt += ((falls ? Normalized(velocity) : Folded) - _tilt) * share;
        // At 7 m/s the power heads for 0.5, from 14 m/s on for 1.
        _power += ((falls ? Clamp01(Length(velocity) / FullTrail) : 0) - _power) * share;
        // Easing by a share doesn't quite reach 0, so the rest is dropped below 0.01, about 0.9 s
        // after a landing at full power. The exact 0 is what lets the early return above take
        // effect; the suit still receives it in this frame.
        if (!falls && _power < 0.01f) {
            _power = 0;
            _tilt = Folded;
        }
        _suit->SetTilt(_tilt);
        _suit->SetLeftTrailPower(_power);
        _suit->SetRightTrailPower(_power);
    }

private:
    static constexpr Vector3 Folded{0, 1, 0};
    static bool IsInAir(const IUnit& unit) {
        // Needs a unit with a state, which the caller checks first.
        const IUnitAttributesState& attributes = *unit.State()->Attributes();
        return attributes.Has(UnitAttributesUtility::Falling) ||
               attributes.Has(UnitAttributesUtility::TornadoChallenge);
    }

    IWingsSuit* _suit = nullptr;
    Vector3 _tilt = Folded;
    float _power = 0;  // of the trails, 0 to 1

    DESCRIBED(WingsSuitFlight)
};
DESCRIBE(WingsSuitFlight)

}  // namespace
}  // namespace game
