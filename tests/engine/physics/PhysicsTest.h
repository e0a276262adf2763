/*
 * Gives the physics tests a scene to work in. The fixture resets the frame loop before and after a
 * test, builds objects with colliders and bodies, and advances the simulation in fixed steps when
 * the test asks for it. It remembers the parentless objects it made and destroys them at the end,
 * so a test that destroys one earlier must do so through Gone. Witness is a component that turns
 * contact and trigger events into short words, which a test collects and compares.
 */
#pragma once
#include <gtest/gtest.h>

#include <cmath>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Contact.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

/// About the x axis: positive tips upright things forwards.
inline Quaternion Pitch(float degrees) { return AngleAxis(degrees, {1, 0, 0}); }
inline Quaternion Yaw(float degrees) { return AngleAxis(degrees, {0, 1, 0}); }

class PhysicsTest : public testing::Test {
protected:
    PhysicsTest() { FrameLoop::Reset(); }
    ~PhysicsTest() override {
        for (SceneObject* object : _objects) object->Destroy();
        FrameLoop::Reset();
    }

    SceneObject& Empty(Vector3 at, Transform* parent = nullptr) {
        SceneObject* object = SceneObject::Create("thing", parent);
        object->GetTransform().SetPosition(at);
        // Only roots are remembered; a child has to go with its parent.
        if (parent == nullptr) _objects.push_back(object);
        return *object;
    }
    SceneObject& Box(Vector3 at, Vector3 size, Quaternion rotation = {1, 0, 0, 0}) {
        SceneObject& object = Empty(at);
        object.GetTransform().SetRotation(rotation);
        object.Add<BoxCollider>()->SetSize(size);
        return object;
    }
    SceneObject& Floor() { return Box({0, -0.5f, 0}, {1000, 1, 1000}); }
    RigidBody& Crate(Vector3 at, float mass = 10, Vector3 size = Vector3{1}) {
        RigidBody* body = Box(at, size).Add<RigidBody>();
        body->SetMass(mass);
        return *body;
    }
    void Gone(SceneObject& object) {  // for objects that the test itself destroyed
        // Forgotten first, otherwise the destructor would call Destroy on an object that is
        // already gone.
        std::erase(_objects, &object);
        object.DestroyNow();
    }
    void Run(float seconds) {
        // Rounds instead of cutting off, as 0.02 is not exact in binary and a quotient just below
        // a whole number would lose a step. 0.5 seconds are 25 steps.
        for (int i = 0; i < std::lround(seconds / 0.02f); ++i) Physics::Step(0.02f);
    }

private:
    std::vector<SceneObject*> _objects;
};

/// Records the events it receives.
struct Witness : Component {
    std::vector<std::string> Heard;
    std::vector<Contact> Contacts;
    std::vector<ContactPoint> Points;

    void OnContactStarted(const Contact& contact) override {
        Heard.push_back("touches " + NameOf(contact.Other));
        Contacts.push_back(contact);
        // Replaces the earlier points, so Points belongs to the latest contact while Contacts
        // keeps growing.
        Points.assign(contact.Points.begin(), contact.Points.end());
    }
    void OnTriggerEntered(Collider&, Collider& other) override { Heard.push_back("+" + NameOf(&other)); }
    void OnTriggerLeft(Collider&, Collider& other) override { Heard.push_back("-" + NameOf(&other)); }
    void OnControllerHit(CharacterController& by) override { Heard.push_back("hit by " + NameOf(&by)); }

    static std::string NameOf(const Collider* collider) { return collider->Object().Name(); }
    // Joins the words with spaces and forgets them, so the next call yields just what came since;
    // an empty string means that nothing happened.
    std::string Take() {
        std::string all;
        for (const std::string& word : Heard) all += (all.empty() ? "" : " ") + word;
        Heard.clear();
        return all;
    }
};

}  // namespace engine
