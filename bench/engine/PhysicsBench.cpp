/*
 * Times physics queries and whole simulated scenes. Town and Ways make repeatable random boxes and
 * rays; the Casting fixture puts the same town into the engine and into a bare Bullet world, so
 * that a cast can be compared with its plain counterpart. Street and Limbs build moving scenes
 * instead and time their frames. The benchmarks share the engine's global world, so they reset the
 * frame loop before building and after cleaning up.
 */
#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include <cmath>
#include <memory>
#include <random>
#include <vector>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RagdollRig.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

struct Place {
    Vector3 At, Size;
};

/// 3,000 boxes, from houses to litter, on 300 by 300 m.
std::vector<Place> Town() {
    // The fixed seed gives the same town on each call, so Casting and Street work on the same
    // boxes. Braced lists are evaluated from left to right, which keeps the order of the draws
    // fixed too.
    std::mt19937 random(3);
    std::uniform_real_distribution<float> across(-150, 150), size(0.3f, 4);
    std::vector<Place> places;
    for (int i = 0; i < 3000; ++i) {
        const Vector3 box{size(random), size(random), size(random)};
        // Half the height puts the bottom of the box on y = 0: a box 3 m high has its centre at
        // 1.5.
        places.push_back({{across(random), box.y / 2, across(random)}, box});
    }
    return places;
}

struct Way {
    Vector3 From, Direction;
};
// Makes 1,024 rays that start 1.2 m above the ground, some of them possibly inside a box. They
// point in random directions and rise only 1 cm per metre, so they run through the town instead of
// leaving it upwards.
std::vector<Way> Ways() {
    std::mt19937 random(5);
    std::uniform_real_distribution<float> across(-120, 120), turn(0, 6.28f);
    std::vector<Way> ways;
    for (int i = 0; i < 1024; ++i) {
        const float angle = turn(random);
        // The length is about 1.00005, near enough to 1 that distances along the ray are metres.
        ways.push_back({{across(random), 1.2f, across(random)}, {std::sin(angle), 0.01f, std::cos(angle)}});
    }
    return ways;
}

// Makes an object with a box collider. The position is the centre of the box, and size is its full
// extent, not half of it. The caller has to destroy the object.
SceneObject& Box(Vector3 at, Vector3 size) {
    SceneObject* object = SceneObject::Create("box");
    object->GetTransform().SetPosition(at);
    object->Add<BoxCollider>()->SetSize(size);
    return *object;
}

/// The same town and casts, with our code and with the library's own.
class Casting : public benchmark::Fixture {
public:
    // Runs before each benchmark of the fixture, outside its timing. It fills both worlds from the
    // same list of places.
    void SetUp(const benchmark::State&) override {
        FrameLoop::Reset();
        _configuration = std::make_unique<btDefaultCollisionConfiguration>();
        _dispatcher = std::make_unique<btCollisionDispatcher>(_configuration.get());
        _broadphase = std::make_unique<btDbvtBroadphase>();
        _plain = std::make_unique<btCollisionWorld>(_dispatcher.get(), _broadphase.get(), _configuration.get());
        for (const Place& place : Town()) {
            _objects.push_back(&Box(place.At, place.Size));
            // Bullet wants half extents, hence the factor 0.5.
            _shapes.push_back(std::make_unique<btBoxShape>(btVector3(place.Size.x, place.Size.y, place.Size.z) * 0.5f));
            _plainObjects.push_back(std::make_unique<btCollisionObject>());
            btCollisionObject& object = *_plainObjects.back();
            object.setCollisionShape(_shapes.back().get());
            object.setWorldTransform(
                btTransform(btQuaternion::getIdentity(), btVector3(place.At.x, place.At.y, place.At.z)));
            _plain->addCollisionObject(&object);
        }
        // The casts follow without a physics step in between, so the positions set above are
        // synced here.
        Physics::SyncTransforms();
    }
    void TearDown(const benchmark::State&) override {
        // The world has raw pointers to these objects, so they leave it before they are freed, and
        // the objects go before the shapes they point to.
        for (const auto& object : _plainObjects) _plain->removeCollisionObject(object.get());
        _plainObjects.clear();
        _shapes.clear();
        // Members are destroyed in reverse order of declaration, so without this the world would
        // outlive the broadphase and dispatcher it was built with.
        _plain.reset();
        for (SceneObject* object : _objects) object->Destroy();
        _objects.clear();
        FrameLoop::Reset();
    }

protected:
    static btVector3 Of(Vector3 v) { return {v.x, v.y, v.z}; }
    // Made once with the fixture, not in SetUp, and the same for each benchmark.
    std::vector<Way> _ways = Ways();
    std::unique_ptr<btCollisionWorld> _plain;

private:
    std::unique_ptr<btDefaultCollisionConfiguration> _configuration;
    std::unique_ptr<btCollisionDispatcher> _dispatcher;
    std::unique_ptr<btDbvtBroadphase> _broadphase;
    std::vector<std::unique_ptr<btCollisionShape>> _shapes;
    std::vector<std::unique_ptr<btCollisionObject>> _plainObjects;
    std::vector<SceneObject*> _objects;
};

BENCHMARK_F(Casting, Ray60m)(benchmark::State& state) {
    std::size_t i = 0;
    for (auto _ : state) {
        // Goes round the 1,024 rays, so that the result is a mean over many directions and not the
        // cost of one lucky ray.
        const Way& way = _ways[i++ % _ways.size()];
        RayHit hit;
        // There is room for one hit, as the plain version also keeps a single result.
        benchmark::DoNotOptimize(Physics::Raycast(way.From, way.Direction, 60, ~0u, {&hit, 1}));
    }
}
BENCHMARK_F(Casting, Ray60mPlain)(benchmark::State& state) {
    std::size_t i = 0;
    for (auto _ : state) {
        const Way& way = _ways[i++ % _ways.size()];
        // Bullet takes two end points instead of a direction and a length, so the ray is converted
        // inside the timing.
        const btVector3 from = Of(way.From), to = from + Of(way.Direction) * 60;
        btCollisionWorld::ClosestRayResultCallback result(from, to);
        _plain->rayTest(from, to, result);
        benchmark::DoNotOptimize(result.hasHit());
    }
}
BENCHMARK_F(Casting, Sweep20m)(benchmark::State& state) {
    std::size_t i = 0;
    for (auto _ : state) {
        const Way& way = _ways[i++ % _ways.size()];
        RayHit hit;
        benchmark::DoNotOptimize(Physics::SphereCast(way.From, 0.3f, way.Direction, 20, ~0u, {&hit, 1}));
    }
}
BENCHMARK_F(Casting, Sweep20mPlain)(benchmark::State& state) {
    std::size_t i = 0;
    const btSphereShape sphere(0.3f);
    for (auto _ : state) {
        const Way& way = _ways[i++ % _ways.size()];
        const btVector3 from = Of(way.From), to = from + Of(way.Direction) * 20;
        btCollisionWorld::ClosestConvexResultCallback result(from, to);
        // Start and end have the same rotation, so the sphere only moves.
        _plain->convexSweepTest(&sphere, btTransform(btQuaternion::getIdentity(), from),
                                btTransform(btQuaternion::getIdentity(), to), result);
        benchmark::DoNotOptimize(result.hasHit());
    }
}
BENCHMARK_F(Casting, Overlap5m)(benchmark::State& state) {
    std::size_t i = 0;
    // Results go into this fixed array, which is reused in each round.
    Collider* found[75];
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::OverlapSphere(_ways[i++ % _ways.size()].From, 5, ~0u, found));
}

/// A lively corner of the town: 60 crates being pushed about, 50 people walking, a car, 300 triggers.
void Street(benchmark::State& state) {
    FrameLoop::Reset();
    std::vector<SceneObject*> all;
    // Takes the first 1,600 of the 3,000 boxes.
    for (const Place& place : Town())
        if (all.size() < 1600) all.push_back(&Box(place.At, place.Size));
    // The ground is 1 m thick with its centre at -0.5, so its top is at y = 0, where the boxes of
    // the town stand.
    all.push_back(&Box({0, -0.5f, 0}, {400, 1, 400}));
    std::mt19937 random(9);
    std::uniform_real_distribution<float> across(-40, 40), turn(0, 6.28f);
    std::vector<RigidBody*> crates;
    for (int i = 0; i < 60; ++i) {
        // Town boxes are at most 4 m high, so crates, people and the car start above them and drop
        // into place during the warm-up.
        SceneObject& crate = Box({across(random), 6, across(random)}, Vector3{0.8f});
        crates.push_back(crate.Add<RigidBody>());
        crates.back()->SetMass(20);
        all.push_back(&crate);
    }
    for (int i = 0; i < 300; ++i) {
        SceneObject* zone = SceneObject::Create("zone");
        zone->GetTransform().SetPosition({across(random), 1, across(random)});
        auto* sphere = zone->Add<SphereCollider>();
        sphere->SetRadius(1.5f);
        sphere->SetTrigger(true);
        all.push_back(zone);
    }
    struct Walker {
        CharacterController* Who;
        float Heading;
    };
    std::vector<Walker> people;
    for (int i = 0; i < 50; ++i) {
        SceneObject* person = SceneObject::Create("person");
        person->GetTransform().SetPosition({across(random), 4.5f, across(random)});
        auto* controller = person->Add<CharacterController>();
        controller->SetRadius(0.3f);
        controller->SetHeight(1.8f);
        // Half the height, so that the object's position is at the feet.
        controller->SetCentre({0, 0.9f, 0});
        people.push_back({controller, turn(random)});
        all.push_back(person);
    }
    SceneObject& car = Box({0, 5, 0}, {1.8f, 0.9f, 4.4f});
    auto* carBody = car.Add<RigidBody>();
    carBody->SetMass(1500);
    all.push_back(&car);
    std::vector<WheelCollider*> wheels;
    for (int i = 0; i < 4; ++i) {
        SceneObject* corner = SceneObject::Create("wheel", &car.GetTransform());
        // Wheels 0 and 1 are at one end and get the steering angle, 2 and 3 are at the other. Even
        // numbers are on the negative side: wheel 2 is at (-0.78, -0.3, -1.35).
        corner->GetTransform().SetLocalPosition({i % 2 == 0 ? -0.78f : 0.78f, -0.3f, i < 2 ? 1.35f : -1.35f});
        wheels.push_back(corner->Add<WheelCollider>());
        wheels.back()->SteerAngle = i < 2 ? 15 : 0;
    }

    float time = 0;
    int frame = 0;
    // Plays one frame of 1/60 s. Forces come before the physics steps that use them, and the
    // walkers move after those steps.
    const auto play = [&] {
        time += 1 / 60.0f;
        ++frame;
        // The torque changes sign every 300 frames, or 5 s, so the car doesn't drive out of town.
        for (WheelCollider* wheel : wheels) wheel->MotorTorque = frame / 300 % 2 == 0 ? 150.0f : -150.0f;
        // Each crate has its turn once in 60 frames. On 20 kg the impulse adds (1.5, 3, 1) m/s.
        crates[static_cast<std::size_t>(frame) % crates.size()]->AddForce({30, 60, 20}, ForceMode::Impulse);
        // Physics runs in fixed steps of 0.02 s, and the rest of the time is kept for the next
        // frame. Six frames make 0.1 s and so about five steps; some frames have none.
        for (; time >= 0.02f; time -= 0.02f) Physics::Step(0.02f);
        for (Walker& walker : people) {
            walker.Heading += 0.01f;
            // That is 2.5 cm per frame, or 1.5 m/s. The 5 cm downwards keep people on the ground,
            // and bring them there from 4.5 m in about 90 frames if nothing is in the way.
            walker.Who->Move({std::sin(walker.Heading) / 40, -0.05f, std::cos(walker.Heading) / 40});
        }
    };
    // Two seconds of warm-up, so that the timing doesn't start with things falling from the sky.
    for (int i = 0; i < 120; ++i) play();
    for (auto _ : state) play();
    for (SceneObject* object : all) object->Destroy();
    FrameLoop::Reset();
}
BENCHMARK(Street)->Unit(benchmark::kMillisecond);

/// The limbs of 50 people follow poses that change every frame.
void Limbs(benchmark::State& state) {
    FrameLoop::Reset();
    std::vector<SceneObject*> people;
    std::vector<Transform*> joints;
    for (int person = 0; person < 50; ++person) {
        people.push_back(SceneObject::Create("person"));
        people.back()->GetTransform().SetPosition({static_cast<float>(person), 0, 0});
        std::vector<Transform*> bones;
        for (int bone = 0; bone < 18; ++bone) {
            // The bones form a binary tree: bone 5 hangs on bone (5 - 1) / 2 = 2. Bone 0 has no
            // such parent and hangs on the person.
            Transform* parent =
                bone == 0 ? &people.back()->GetTransform() : bones[static_cast<std::size_t>(bone - 1) / 2];
            bones.push_back(&SceneObject::Create("bone", parent)->GetTransform());
            bones.back()->SetLocalPosition({bone % 2 == 0 ? 0.1f : -0.1f, 0.3f, 0});
            joints.push_back(bones.back());
        }
        // Needs the complete list of bones, with parents before their children.
        people.back()->Add<RagdollRig>()->Build(bones);
    }
    float angle = 0;
    for (auto _ : state) {
        angle += 0.01f;
        // Sine and cosine of the same angle keep the quaternion at length 1, and the growing angle
        // gives a new pose each round.
        for (Transform* joint : joints) joint->SetLocalRotation({std::cos(angle), std::sin(angle), 0, 0});
        Physics::Step(1 / 60.0f);
    }
    for (SceneObject* person : people) person->DestroyNow();
    FrameLoop::Reset();
}
BENCHMARK(Limbs)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
