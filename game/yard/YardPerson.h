#pragma once
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
class CharacterController;
class RagdollRig;
}  // namespace engine

namespace game {
using namespace engine;

struct YardStop {
    Vector3 Place{0};         // in the world
    bool IsStraight = false;  // even without ground, such as off a roof

    DESCRIBED(YardStop)
};

/// Walks over the baked ground to where it is sent. A long fall knocks it over; once it lies still, it stands up and
/// walks on.
class YardPerson : public Component {
public:
    enum class State { Standing, Walking, Falling, Lying, StandingUp };

    float WalkSpeed = 1.4f;  // m/s
    float HardFall = 2;      // m; falling farther than half of this, it doesn't land on its feet
    float StandUpSeconds = 1.5f;
    std::vector<YardStop> Route;  // walked from the start

    void WalkTo(Vector3 place, bool isStraight = false);
    State GetState() const { return _state; }
    void FallOver();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Walk(float seconds);
    void Lie(float seconds);
    void StandUp();
    void PlanWay();

    CharacterController* _body = nullptr;
    RagdollRig* _limbs = nullptr;
    Animator* _animator = nullptr;
    Transform* _hips = nullptr;
    State _state = State::Standing;
    std::vector<Vector3> _way;    // the remaining corners, the next one last
    std::size_t _stop = 0;        // of the route
    float _fallSpeed = 0;         // m/s
    float _fallsFrom = 0;         // m, the height before the fall
    float _quiet = 0, _time = 0;  // s

    DESCRIBED(YardPerson)
};

DESCRIBE_ENUM(YardPerson::State, Standing, Walking, Falling, Lying, StandingUp)

}  // namespace game
