/*
 * Moves an upright capsule by an offset through the colliders around it and reports what it
 * touched. Move syncs the world, then builds a Walker, whose Run gathers nearby colliders once,
 * pushes out of overlaps, rises, slides, tries a step and lastly lands; the casts in between test
 * only that gathered list. The Walker changes just its own position; Move then applies the
 * difference to the transform, derives the velocity and calls the hit handlers. The gathered and
 * touched lists are static and shared by all Walkers, so results must be copied before a handler
 * can start another move.
 */
#include "engine/physics/CharacterController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/Clock.h"
#include "engine/physics/Casts.h"
#include "engine/physics/MeshShape.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE_DERIVED(CharacterController, Collider, _centre, _radius, _height, _skinWidth, _slopeLimit, _stepOffset,
                 _recoversFromOverlap, _detectsCollisions)

/// One move of a character. Everything it might touch is gathered once; the casts then only test that.
class Walker {
public:
    // The casts to btCapsuleShape are unchecked and hold because MakeShape builds nothing else.
    // With radius 0.5 and skin 0.02 the capsule used here has radius 0.48 and the same axis. The
    // extra 0.1 degree lets a slope of exactly the limit pass in spite of rounding: for 45 degrees
    // the least normal height drops from 0.7071 to 0.7059.
    Walker(CharacterController& owner, const ColliderPart& part)
        : _owner(owner),
          _part(part),
          _skin(
              btClamped(owner._skinWidth, 0.005f, static_cast<const btCapsuleShape&>(*part.Shape).getRadius() * 0.5f)),
          _radius(static_cast<const btCapsuleShape&>(*part.Shape).getRadius() - _skin),
          _capsule(_radius, static_cast<const btCapsuleShape&>(*part.Shape).getHalfHeight() * 2),
          _position(part.Object->getWorldTransform().getOrigin()),
          _walkable(std::cos(btRadians(owner._slopeLimit + 0.1f))) {
        _near.clear();
        _touched.clear();
    }

    void Run(const btVector3& offset) {
        btVector3 flat(offset.x(), 0, offset.z());
        const float length = flat.length(), step = _owner._stepOffset;
        const bool wasGrounded = _owner._isGrounded;
        // On the ground it follows steps downwards, and slopes as steep as it can walk.
        const bool sticks = wasGrounded && offset.y() <= 0;
        // The root is the tangent of the slope limit, worked out from its cosine: 0.1 m forward at
        // 45 degrees may drop about 0.1 m, plus 0.05 m to spare. The second bound keeps a limit
        // near 90 degrees from giving a huge reach.
        const float follow =
            sticks ? 0.05f + std::min(length * std::sqrt(1 / (_walkable * _walkable) - 1), length + step) : 0;
        // Has to come before Recover and the casts, since they see nothing but this list. The
        // reach covers the step up as well as the way down.
        Gather(offset, step + follow);
        if (_owner._recoversFromOverlap) Recover();

        // Taken after Recover, so Moved leaves out the push out of overlaps. Move measures from
        // the body's origin instead and includes it.
        const btVector3 start = _position;
        if (offset.y() > 0) Travel(btVector3(0, offset.y(), 0));
        if (length > 1e-6f) {
            const btVector3 before = _position;
            const bool isBlocked = Slide(flat);
            if (isBlocked && (wasGrounded || offset.y() <= 0) && step > 0) Climb(before, flat, step);
        }
        // A rising move passes neither fall nor follow and never ends grounded, so the ground
        // can't pull a jump back down.
        _owner._isGrounded = Land(std::max(-offset.y(), 0.0f), follow, offset.y() > 0);
        _moved = _position - start;
    }

    const btVector3& Position() const { return _position; }
    const btVector3& Moved() const { return _moved; }
    struct Touched {
        const ColliderPart* Part;
        btVector3 Point, Normal;
    };
    const std::vector<Touched>& AllTouched() const { return _touched; }

private:
    struct Meeting {
        const ColliderPart* Part = nullptr;
        float Distance = 0;
        btVector3 Normal{0, 1, 0}, Point{0, 0, 0};
    };

    btTransform At(const btVector3& position) const { return btTransform(btQuaternion::getIdentity(), position); }

    void Gather(const btVector3& offset, float reach) {
        struct Near final : btBroadphaseAabbCallback {
            bool process(const btBroadphaseProxy* proxy) override {
                // The user index tells what the user pointer is: a single ColliderPart, or a
                // BodyPart whose solids are added one by one.
                const auto& object = *static_cast<const btCollisionObject*>(proxy->m_clientObject);
                if (object.getUserIndex() == KindCollider)
                    Add(*static_cast<const ColliderPart*>(object.getUserPointer()));
                else if (const auto& body = *static_cast<const BodyPart*>(object.getUserPointer()); !body.IsWaiting)
                    for (const ColliderPart* solid : body.Solids) Add(*solid);
                return true;
            }
            void Add(const ColliderPart& part) {
                if (&part == Own || part.IsTrigger || (Mask >> part.Layer & 1) == 0) return;
                if (part.Owner->GetTransform().IsBelow(Own->Owner->GetTransform())) return;  // its own limbs
                Candidate candidate{&part, {}, {}};
                part.Shape->getAabb(part.Pose(), candidate.Low, candidate.High);
                Found->push_back(candidate);
            }
            const ColliderPart* Own = nullptr;
            std::uint32_t Mask = 0;
            std::vector<Candidate>* Found = nullptr;
        } near;
        near.Own = &_part;
        near.Mask = PhysicsWorld::Get().LayerMasks[_part.Layer];
        near.Found = &_near;
        btVector3 low, high;
        _capsule.getAabb(At(_position), low, high);
        btVector3 endLow = low + offset, endHigh = high + offset;
        low.setMin(endLow);
        high.setMax(endHigh);
        // Casts look two skins past the end of a move, so the box has to grow by as much.
        const btVector3 margin(_skin * 2, _skin * 2 + reach, _skin * 2);
        PhysicsWorld::Get().Boxes().Around(near.Mask, low - margin, high + margin, near);
    }

    /// The first thing in the way; `walkableFirst`: among those within the skin, ground takes precedence over walls.
    bool Meet(const btVector3& way, float length, Meeting& first, bool walkableFirst = false) {
        const btVector3 to = _position + way * length;
        const btTransform from = At(_position), end = At(to);
        btVector3 low, high, endLow, endHigh;
        _capsule.getAabb(from, low, high);
        _capsule.getAabb(end, endLow, endHigh);
        low.setMin(endLow);
        high.setMax(endHigh);
        bool met = false;
        for (const Candidate& near : _near) {
            if (!TestAabbAgainstAabb2(low, high, near.Low, near.High)) continue;
            // Later candidates are cast only as far as the best hit so far, since without
            // walkableFirst a new hit replaces it uncompared. With walkableFirst one more skin is
            // allowed, so that ground just behind a wall is still found. The length must not be 0;
            // callers add two skins to it.
            float share = met ? std::min(1.0f, (first.Distance + (walkableFirst ? _skin : 0)) / length) : 1.0f;
            btVector3 normal, point;
            if (!MeetSolid(_capsule, from, end, *near.Part, share, normal, point)) continue;
            if (normal.dot(way) >= 0) continue;  // it is moving out of this one
            const Meeting meeting{near.Part, share * length, normal, point};
            if (met && walkableFirst) {
                // With a skin of 0.02, ground at 0.11 replaces a wall at 0.10, and a wall at 0.10
                // doesn't replace ground at 0.11. A wall at 0.08 does, being more than a skin
                // nearer. The outcome thus doesn't hang on which of the two is tested first.
                const bool isNearer = meeting.Distance < first.Distance;
                const bool wasGround = IsGround(first), isGround = IsGround(meeting);
                if (wasGround && !isGround && first.Distance < meeting.Distance + _skin) continue;
                if (!isNearer && !(isGround && !wasGround)) continue;
            }
            first = meeting;
            met = true;
        }
        return met;
    }

    /// Whether a character can stand there. On an edge the capsule gets a slanted normal, so the face below it decides.
    bool IsGround(const Meeting& meeting) const {
        if (meeting.Normal.y() >= _walkable) return true;
        // Steeper than about 73 degrees counts as a wall, whatever face lies beside the contact.
        if (meeting.Normal.y() < 0.3f) return false;
        // The ray starts 1 cm further into the solid and runs from 5 cm above the contact to 5 cm
        // below. On the rim of a step the capsule may get a normal with y 0.5, but the ray meets
        // the flat top with y 1, so the step is ground.
        btVector3 inwards(-meeting.Normal.x(), 0, -meeting.Normal.z());
        inwards.safeNormalize();
        const btVector3 from = meeting.Point + inwards * 0.01f + btVector3(0, 0.05f, 0),
                        to = from - btVector3(0, 0.1f, 0);
        float share = 1;
        btVector3 normal;
        return MeetRay(*meeting.Part->Shape, meeting.Part->Pose(), from, to, share, normal) && normal.y() >= _walkable;
    }

    // Keeps the first contact with each collider, which is why handlers hear of it once per move
    // however often the casts meet it.
    void Touch(const Meeting& meeting) {
        for (const Touched& touched : _touched)
            if (touched.Part == meeting.Part) return;
        _touched.push_back({meeting.Part, meeting.Point, meeting.Normal});
    }

    /// Moves straight on until something is in the way. True: something was.
    bool Travel(const btVector3& offset, Meeting* met = nullptr) {
        const float length = offset.length();
        if (length < 1e-6f) return false;
        const btVector3 way = offset / length;
        Meeting meeting;
        // Looks two skins ahead, so a wall just past the end still shortens the move. With a skin
        // of 0.02, a move of 0.1 towards a wall 0.11 away goes 0.09. At a slant more is held back:
        // 0.04 at 60 degrees from the normal.
        if (!Meet(way, length + _skin * 2, meeting)) {
            _position += offset;
            return false;
        }
        // Keeps the skin free, even at a slanting angle.
        const float free = meeting.Distance - _skin / std::max(-meeting.Normal.dot(way), 0.2f);
        if (free >= length) {
            _position += offset;
            return false;
        }
        // Already within the skin, free is negative; it then stays put instead of backing off, but
        // still reports the touch.
        _position += way * std::max(free, 0.0f);
        Touch(meeting);
        if (met != nullptr) *met = meeting;
        return true;
    }

    /// Moves along walls and up slopes. True: a wall stopped part of the move.
    bool Slide(btVector3 flat) {
        const btVector3 wanted = flat;
        btVector3 rest = flat;
        bool isBlocked = false;
        btVector3 wall(0, 0, 0);
        // Each round uses up the part travelled and redirects the rest. Four rounds bound the work
        // where surfaces keep turning it.
        for (int i = 0; i < 4 && rest.length2() > 1e-8f; ++i) {
            const btVector3 before = _position;
            Meeting met;
            if (!Travel(rest, &met)) break;
            rest -= _position - before;
            btVector3 normal = met.Normal;
            if (normal.y() >= _walkable) {
                // Up the slope at the same speed over the map.
                const btVector3 over(rest.x(), 0, rest.z());
                // Keeps the horizontal part and adds the height the plane needs: 0.1 m against a
                // normal of (-0.6, 0.8, 0) rises 0.075 m. Since isBlocked stays unset here, a
                // walkable slope alone doesn't lead to Climb.
                rest = over - btVector3(0, over.dot(normal) / normal.y(), 0);
                continue;
            }
            isBlocked = true;
            // Flattened, so that a steep face can't deflect the move upwards. Nothing is left of a
            // normal that points straight down, and the slide ends.
            normal.setY(0);
            if (normal.length2() < 1e-6f) break;
            normal.normalize();
            // Takes out only the part that leads into the wall: a rest of (0.3, 0, 0.1) against
            // the normal (-1, 0, 0) becomes (0, 0, 0.1).
            rest -= normal * std::min(rest.dot(normal), 0.0f);
            // The new direction leads back into the previous wall; going on would only bounce
            // between the two.
            if (wall.length2() > 0 && rest.dot(wall) < -1e-5f) break;  // a corner
            wall = normal;
            if (rest.dot(wanted) <= 0) break;
        }
        return isBlocked;
    }

    /// Tries up, along and down: kept if it leads further than going round, and ends on ground.
    void Climb(const btVector3& start, const btVector3& flat, float step) {
        const btVector3 plain = _position;
        const std::size_t touched = _touched.size();
        _position = start;
        Travel(btVector3(0, step, 0));
        // A low ceiling may cut the rise short, so the way back down is measured from what was
        // really gained.
        const float up = _position.y() - start.y();
        Slide(flat);
        Meeting ground;
        const btVector3 way(0, -1, 0);
        const btVector3 flatWay = flat.normalized();
        // The lowest point of the thin capsule at the start, plus the step. By the default sizes
        // and a start height of 1 that is 1 - 0.5 - 0.48 + 0.35 = 0.37. It stops a climb from
        // ending on something higher that was reached by way of a slope.
        const float highest = start.y() - _capsule.getHalfHeight() - _radius + step;
        if (up > 0.01f && (_position - plain).dot(flatWay) > 0.001f && Meet(way, up + _skin * 2, ground, true) &&
            ground.Point.y() <= highest && IsGround(ground)) {
            _position.setY(_position.y() - std::max(ground.Distance - _skin, 0.0f));
            return;
        }
        _position = plain;
        // Drops the contacts of the failed attempt; those from going round stay.
        _touched.resize(touched);
    }

    // Lowers the character by fall, the part that was asked for, or by up to follow more if that
    // reaches ground. With fall 0.01, follow 0.15 and ground 0.12 below, it goes down 0.12 and
    // stays grounded; with nothing in reach it drops 0.01 and is in the air.
    bool Land(float fall, float follow, bool rises) {
        const btVector3 down(0, -1, 0);
        const float length = fall + follow;
        Meeting ground;
        if (!Meet(down, length + _skin * 2, ground, true)) {
            _position.setY(_position.y() - fall);
            return false;
        }
        // The divisor is at least 0.5, so no more than two skins are held back, as many as the
        // cast looks ahead.
        const float free = std::max(ground.Distance - _skin / std::max(ground.Normal.y(), 0.5f), 0.0f);
        if (free > length) {
            _position.setY(_position.y() - fall);
            return false;
        }
        if (IsGround(ground)) {
            if (rises) return false;
            Touch(ground);
            _position.setY(_position.y() - free);
            return true;
        }
        // Too steep: slides down it, as far as it would fall.
        const float drop = std::min(free, fall);
        _position.setY(_position.y() - drop);
        if (fall > drop && free <= fall) {
            Touch(ground);
            // The fall that is left, without its part into the slope. Of a fall of 0.1 with 0.04
            // free, 0.06 remains; on a normal of (0.8, 0.6, 0) that turns into about (0.029,
            // -0.038, 0).
            btVector3 rest(0, drop - fall, 0);
            rest -= ground.Normal * rest.dot(ground.Normal);
            Meeting next;
            if (Travel(rest, &next)) return IsGround(next);
        }
        return false;
    }

    /// Gets out of walls at once, but slides out of other characters: people who met in a narrow place would jump
    /// apart.
    void Recover() {
        constexpr float Slide = 0.03f;  // m a move
        btVector3 push = OutOf(true);
        if (push.length() > Slide) push *= Slide / push.length();
        _position += push;
        // Solids come after characters, so a push by the crowd into a wall is undone in the same
        // move. Leaving one solid can lead into another, hence several rounds.
        for (int round = 0; round < 4; ++round) {
            push = OutOf(false);
            if (push.length2() < 1e-8f) return;
            _position += push;
        }
    }
    /// The way out of the character, or else of the solid, that it overlaps most.
    btVector3 OutOf(bool characters) const {
        btVector3 push(0, 0, 0), low, high;
        const btTransform at = At(_position);
        _capsule.getAabb(at, low, high);
        for (const Candidate& near : _near) {
            if (near.Part->IsCharacter != characters || !TestAabbAgainstAabb2(low, high, near.Low, near.High)) continue;
            const btVector3 out = Overlap(at, *near.Part, low, high);
            // Keeps the longest push rather than the sum, which would overshoot where two solids
            // overlap the same side.
            if (out.length2() > push.length2()) push = out;
        }
        return push;
    }

    // Treats the capsule as a vertical axis of twice half around middle. If the nearest point of
    // the solid is closer to that axis than radius, the result is the missing distance, pointing
    // away from the solid: at 0.3 with radius 0.485 it is 0.185. The quarter skin added to the
    // radius restores a little of the gap.
    btVector3 OutOfSolid(const btVector3& middle, const btCollisionShape& shape, const btTransform& pose) const {
        const float half = _capsule.getHalfHeight(), radius = _radius + _skin * 0.25f;
        btVector3 inner = middle, outer;
        for (int i = 0; i < 8; ++i) {  // the nearest points of the solid and the axis converge
            outer = ClosestPoint(shape, pose, inner);
            const float y = btClamped(outer.y(), middle.y() - half, middle.y() + half);
            if (std::abs(y - inner.y()) < 1e-5f) break;
            inner.setY(y);
        }
        const btVector3 way = inner - outer;
        const float distance = way.length();
        if (distance >= radius) return {0, 0, 0};
        if (distance > 1e-4f) return way * ((radius - distance) / distance);
        // With the axis inside there is no direction to the surface, so it goes sideways from the
        // shape's origin by a whole radius. The small y keeps the vector from being zero when both
        // are centred on the same spot.
        if (shape.getShapeType() != BOX_SHAPE_PROXYTYPE) {
            const btVector3 aside = middle - pose.getOrigin();
            return btVector3(aside.x(), 0.001f, aside.z()).normalized() * radius;
        }
        // The axis itself is inside: out through the nearest face.
        const btVector3 size = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        const btVector3 ends[] = {pose.invXform(middle - btVector3(0, half, 0)),
                                  pose.invXform(middle + btVector3(0, half, 0))};
        btVector3 out(0, 0, 0);
        float least = BT_LARGE_FLOAT;
        for (int axis = 0; axis < 3; ++axis)
            for (const float side : {-1.0f, 1.0f}) {
                // Measured from the axis end that lies deeper behind this face, so that both ends
                // get clear. With half size 1, radius 0.485 and both ends at 0.8, the near face
                // costs 0.685 and the opposite one 2.285; the smallest wins.
                const float depth = size[axis] + radius - std::min(side * ends[0][axis], side * ends[1][axis]);
                if (depth >= least) continue;
                least = depth;
                out = pose.getBasis().getColumn(axis) * (side * depth);
            }
        return out;
    }

    /// How to get out of something it overlaps.
    btVector3 Overlap(const btTransform& at, const ColliderPart& part, const btVector3& low,
                      const btVector3& high) const {
        const btTransform pose = part.Pose();
        if (part.Shape->isConvex()) return OutOfSolid(at.getOrigin(), *part.Shape, pose);
        // Triangles: away from the nearest point of the deepest one, or out through its face.
        struct Faces final : btTriangleCallback {
            void processTriangle(btVector3* corners, int, int) override {
                const btVector3 a = *Pose * corners[0], b = *Pose * corners[1], c = *Pose * corners[2];
                // The order of the corners decides which side is outside. Triangles without area
                // have no normal and are skipped.
                btVector3 normal = (b - a).cross(c - a);
                if (normal.length2() < 1e-12f) return;
                normal.normalize();
                const float middle = btClamped((a.y() + b.y() + c.y()) / 3 - Middle.y(), -Half, Half);
                // Three spheres stand for the capsule: at both ends of the axis, and at the height
                // of the triangle's centre as far as the axis reaches.
                for (const float along : {-Half, middle, Half}) {
                    const btVector3 centre = Middle + btVector3(0, along, 0);
                    const float height = (centre - a).dot(normal);
                    // A centre further behind the face than half a radius is ignored, or the far
                    // side of a wall would pull the character through.
                    if (height >= Radius || height < -Radius * 0.5f) continue;
                    const btVector3 way = centre - NearestOnTriangle(centre, a, b, c);
                    const float distance = way.length();
                    if (distance >= Radius) continue;
                    // In front of the face it moves away from the nearest point; on or behind it
                    // that direction fails, so it leaves along the normal. With radius 0.485 and a
                    // height of -0.1 that is 0.585.
                    const btVector3 out =
                        height > 0.001f ? way * ((Radius - distance) / distance) : normal * (Radius - height);
                    if (out.length2() > Out.length2()) Out = out;
                }
            }
            const btTransform* Pose = nullptr;
            btVector3 Middle, Out{0, 0, 0};
            float Half = 0, Radius = 0;
        } faces;
        faces.Pose = &pose;
        faces.Middle = at.getOrigin();
        faces.Half = _capsule.getHalfHeight();
        faces.Radius = _radius + _skin * 0.25f;  // also restores a little of the skin
        btVector3 localLow, localHigh;
        // The triangles are looked up in the mesh's own space, so the box is taken there, widened
        // by a skin.
        btTransformAabb(low, high, _skin, pose.inverse(), localLow, localHigh);
        static_cast<const btConcaveShape&>(*part.Shape).processAllTriangles(&faces, localLow, localHigh);
        return faces.Out;
    }

    struct Candidate {
        const ColliderPart* Part;
        btVector3 Low, High;
    };
    CharacterController& _owner;
    const ColliderPart& _part;
    // The capsule used for casts is thinner than the character by its skin, so it doesn't touch the ground under him.
    float _skin, _radius;
    btCapsuleShape _capsule;
    btVector3 _position, _moved{0, 0, 0};
    float _walkable;
    // Reused for each move: only one runs at a time.
    inline static std::vector<Candidate> _near;
    inline static std::vector<Touched> _touched;
};

void CharacterController::Move(Vector3 offset) {
    PhysicsWorld& world = PhysicsWorld::Get();
    const btVector3 at = ToBullet(GetTransform().Position());
    world.Sync(world.LayerMasks[Object().Layer()], at, at + ToBullet(offset), _height + _radius);
    const ColliderPart* part = PhysicsWorld::PartOf(*this);
    if (part == nullptr || part->Object == nullptr) return;  // switched off
    Walker walker(*this, *part);
    walker.Run(ToBullet(offset));
    // Applied as a difference because the capsule's origin needn't be the object's: _centre may
    // set them apart.
    const Vector3 moved = FromBullet(walker.Position() - part->Object->getWorldTransform().getOrigin());
    const float seconds = Clock::Delta();
    _velocity = seconds > 0 ? moved / seconds : Vector3{0};
    if (moved != Vector3{0}) GetTransform().SetPosition(GetTransform().Position() + moved);

    const float length = ToBullet(offset).length();
    const Vector3 direction = length > 0 ? offset / length : Vector3{0};
    static std::vector<std::pair<Ref<Collider>, ControllerHit>> s_hits;  // reused; a handler may start a new move
    // Takes the buffer out, so a nested move finds an empty one and can't change the list being
    // walked. It goes back at the end to keep its memory.
    auto hits = std::exchange(s_hits, {});
    hits.clear();
    // Copied before the first handler runs, as a nested Move clears the Walkers' shared list.
    for (const Walker::Touched& touched : walker.AllTouched())
        hits.push_back(
            {touched.Part->Owner,
             {touched.Part->Owner, FromBullet(touched.Point), FromBullet(touched.Normal), direction, length}});
    // A handler may delete the other collider, or this controller.
    const Ref<CharacterController> self = this;
    // Both references are checked again before each call, since the call before may have deleted
    // either. Once the controller is gone, no member may be used.
    for (const auto& [other, hit] : hits) {
        if (other && self) _onHit(hit);
        if (other && self) PhysicsWorld::TellHit(*other, *this);
        if (!self) return;
    }
    s_hits = std::move(hits);
}

void CharacterController::SetCentre(Vector3 centre) {
    _centre = centre;
    Reshape();
}
void CharacterController::SetRadius(float radius) {
    if (_radius == radius) return;
    _radius = radius;
    // The height only grows here: radius 1.2 raises a height of 2 to 2.4, and a smaller radius
    // later doesn't lower it again.
    _height = std::max(_height, 2 * radius);
    Reshape();
}
void CharacterController::SetHeight(float height) {
    height = std::max(height, 2 * _radius);
    if (_height == height) return;
    _height = height;
    Reshape();
}
void CharacterController::SetDetectsCollisions(bool on) {
    if (_detectsCollisions == on) return;
    _detectsCollisions = on;
    Reshape();
}

btCollisionShape* CharacterController::MakeShape(Vector3 scale, bool /*moves*/, Place& place) const {
    place.Centre = _centre;
    // A capsule can't be oval, so the wider horizontal scale counts. Its length excludes the caps:
    // height 2 and radius 0.5 leave 1. At an x scale of 3 nothing is left, and it becomes a sphere
    // of radius 1.5.
    const float radius = std::max(_radius * std::max(std::abs(scale.x), std::abs(scale.z)), 0.01f);
    return new btCapsuleShape(radius, std::max(_height * std::abs(scale.y) - 2 * radius, 0.0f));
}

void CharacterController::OnDisabled() {
    Collider::OnDisabled();
    // Otherwise the first move after enabling would still stick to ground that may be gone.
    _isGrounded = false;
    _velocity = Vector3{0};
}

}  // namespace engine
