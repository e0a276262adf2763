// Passers-by turn their heads towards the hero if he runs, falls, fights, shows a gun or comes close.
#include <array>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/UnitComponent.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/headIK/IHeadTrack.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

/// For people with empty hands; with a weapon, its controller turns the head.
class Onlooker : public UnitComponent {
protected:
    void OnDisabled() override { LetGo(); }
    void OnLateUpdate() override {
        if (_attention <= 0 && Clock::Time() < _nextChoice) return;  // usually; crowds are large
        if (!Unit()->IsActive() || !Unit()->HasAnimator() || IsBusy()) return LetGo();
        if (Clock::Time() >= _nextChoice) Choose();
        if (_attention <= 0) return;
        IHeadTrack* head = Unit()->Animator()->HeadTrack();
        const Transform* bone = Unit()->Animator()->GetBone(HumanBone::Head);
        if (head == nullptr || bone == nullptr) return;
        if (!_looks) {                  // first turns the head back
            constexpr float Far = 100;  // m
            head->SetTemporaryLookPoint(bone->Position() + Unit()->Body()->Forward() * Far, Clock::Delta() / 2);
            _attention -= Clock::Delta();
        }
        // People who aren't drawn keep their pose, so applying this again would turn the head further and further.
        if (bone->LocalRotation() == _written) return;
        head->UpdateHeadTrack(true);
        _written = bone->LocalRotation();
    }

private:
    bool IsBusy() const {
        static const std::array Busy{Known::Dead,    Known::Dying,     Known::Laying,   Known::StandingUp,
                                     Known::Stunned, Known::InVehicle, Known::InBattle, Known::HasGun,
                                     Known::Dance,   Known::Falling};
        return Unit()->State()->Attributes()->HasAny(Busy);
    }
    void Choose() {
        constexpr Vector2 Glance{1.5f, 4}, Pause{1, 3};  // s, from and to
        const bool looks = !_looks && IsWorthALook();
        _nextChoice = Clock::Time() + RandomUtility::GetRandom(looks ? Glance : Pause);
        IHeadTrack* head = Unit()->Animator()->HeadTrack();
        if (looks && head != nullptr) {
            head->Setup(
                {this, [this] { return _attention > 0 || Unit()->State()->Attributes()->Has(Known::IsAiming); }});
            head->SetSimpleTarget(Hero()->Animator()->GetBone(HumanBone::Head));
            _attention = 1;
        } else if (_looks && head != nullptr) {
            head->RemoveSimpleTarget();
        }
        _looks = looks;
    }
    static IUnit* Hero() {
        const SceneObject* object = Scene::FindByTag("Player");
        return object == nullptr ? nullptr : object->Get<IUnit>();
    }
    bool IsWorthALook() const {
        constexpr float Near = 3, Far = 9;  // m
        constexpr float Running = 5;        // m/s
        const IUnit* player = Hero();
        if (player == nullptr || !player->IsExist() || !player->HasAnimator()) return false;
        const float distance = Distance(player->Body()->Position(), Unit()->Body()->Position());
        if (distance > Far || player->State()->InVehicle()) return false;
        static const std::array Striking{Known::InBattle, Known::HasGun, Known::Falling, Known::Landing};
        return distance < Near || Length(player->Body()->Velocity()) > Running ||
               player->State()->Attributes()->HasAny(Striking);
    }
    void LetGo() {
        _nextChoice = Clock::Time() + 1;
        if (_attention <= 0) return;
        _attention = 0;
        _looks = false;
        IHeadTrack* head = Unit() != nullptr && Unit()->HasAnimator() ? Unit()->Animator()->HeadTrack() : nullptr;
        if (head != nullptr) head->RemoveSimpleTarget();
    }

    bool _looks = false;
    float _nextChoice = 0;            // game time, s
    float _attention = 0;             // s until the head is back in its normal pose
    Quaternion _written{0, 0, 0, 0};  // the head's last rotation

    DESCRIBED(Onlooker)
};
DESCRIBE_DERIVED(Onlooker, UnitComponent)

}  // namespace
}  // namespace game
