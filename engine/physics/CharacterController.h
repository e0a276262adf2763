#pragma once
#include "engine/base/Event.h"
#include "engine/physics/Collider.h"

namespace engine {

/// Something that a moving character touched.
struct ControllerHit {
    Collider* Other = nullptr;
    Vector3 Point{0}, Normal{0};  // the normal points towards the character
    Vector3 Direction{0};         // of the move, length 1
    float Length = 0;             // of the move so far, m
};

/// An upright capsule that walks, slides along walls and climbs steps, moved by offsets. It pushes nothing. The object
/// it touches is notified too, through OnControllerHit.
class CharacterController : public Collider {
public:
    /// Moves with collisions, at once.
    void Move(Vector3 offset);
    bool IsGrounded() const { return _isGrounded; }          // the last move found ground
    Vector3 Velocity() const { return _velocity; }           // of the last move, m/s
    Event<const ControllerHit&>& OnHit() { return _onHit; }  // once per collider and move

    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 centre);
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    float Height() const { return _height; }  // at least that of the two caps
    void SetHeight(float height);
    float SkinWidth() const { return _skinWidth; }
    void SetRecoversFromOverlap(bool on) { _recoversFromOverlap = on; }
    /// If off, others pass through it and queries don't find it; its own moves still collide.
    bool DetectsCollisions() const { return _detectsCollisions; }
    void SetDetectsCollisions(bool on);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;
    void OnDisabled() override;

private:
    friend class Walker;
    bool IsCharacter() const override { return true; }

    Vector3 _centre{0};
    float _radius = 0.5f;
    float _height = 2;          // m, including both caps
    float _skinWidth = 0.02f;   // m, kept free around the capsule
    float _slopeLimit = 45;     // degrees; steeper ground is a wall
    float _stepOffset = 0.35f;  // m; higher steps are walls
    bool _recoversFromOverlap = true;
    bool _detectsCollisions = true;
    bool _isGrounded = false;
    Vector3 _velocity{0};
    Event<const ControllerHit&> _onHit;

    DESCRIBED(CharacterController)
};

}  // namespace engine
