/*
 * Checks that trigger volumes report what enters and leaves them, once each and to the right
 * component. A test builds a zone with a Witness, runs a few steps so that both sides are known to
 * the simulation, changes something about the visitor, runs again and compares the words heard.
 * Since Take empties the list, each comparison covers only the last change. Visitors are of many
 * kinds, from colliders without a body to characters, and they come and go by movement, by scale,
 * by being switched off or by being destroyed.
 */
#include "engine/scene/Layers.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct TriggerEvents : PhysicsTest {
    // A ball of radius 1 that listens to its own events. The visitors that start at x = 5 are well
    // outside.
    SceneObject& Zone(Vector3 at) {
        SceneObject& zone = Empty(at);
        zone.SetName("zone");
        auto* sphere = zone.Add<SphereCollider>();
        sphere->SetRadius(1);
        sphere->SetTrigger(true);
        zone.Add<Witness>();
        return zone;
    }
};

TEST_F(TriggerEvents, ReactsOnlyToItsLayers) {
    SceneObject& zone = Zone({0, 0, 0});
    // The filter sits on the zone's collider, so it is the visitor's layer that decides whether
    // the zone takes notice.
    zone.Get<Collider>()->SetFeltLayers(MaskOf(Layer::Car));
    for (const Layer layer : {Layer::Destroyable, Layer::Car}) {
        SceneObject& visitor = Empty({5, 0, 0});
        visitor.SetLayer(static_cast<int>(layer));
        visitor.Add<BoxCollider>();
        // Gives the visitor two steps outside first, so that its arrival is a movement and not its
        // creation.
        Run(0.04f);
        visitor.GetTransform().SetPosition({0, 0, 0});
        Run(0.04f);
    }
    // Both visitors are inside by now, but only the one on the Car layer may have been heard.
    EXPECT_EQ(zone.Get<Witness>()->Heard.size(), 1u);
}

TEST_F(TriggerEvents, EveryWayInAndOut) {
    // (zone)  <- the visitor enters and leaves in every possible way
    struct Way {
        const char* Name;
        void (*In)(SceneObject&);
        void (*Out)(SceneObject&);
    };
    const auto come = [](SceneObject& o) { o.GetTransform().SetPosition({0.5f, 0, 0}); };
    const Way ways[] = {
        {"moved", come,
         [](SceneObject& o) {
             o.GetTransform().SetPosition({5, 0, 0});
         }},
        {"switched off and on", come, [](SceneObject& o) { o.SetActive(false); }},
        {"collider off", come, [](SceneObject& o) { o.Get<Collider>()->SetEnabled(false); }},
        {"grown and shrunk",
         [](SceneObject& o) {
             // At its normal size the visitor doesn't reach the zone from x = 3. Only growing
             // sixfold brings it in, without its centre entering, and shrinking takes it out
             // again.
             o.GetTransform().SetPosition({3, 0, 0});
             o.GetTransform().SetLocalScale(Vector3{6});
         },
         [](SceneObject& o) { o.GetTransform().SetLocalScale(Vector3{1}); }},
    };
    struct Kind {
        const char* Name;
        void (*Add)(SceneObject&);
    };
    // The first two kinds have no body at all, and moving them must still raise events.
    const Kind kinds[] = {
        {"static", [](SceneObject& o) { o.Add<BoxCollider>(); }},
        {"trigger", [](SceneObject& o) { o.Add<SphereCollider>()->SetTrigger(true); }},
        {"kinematic",
         [](SceneObject& o) {
             o.Add<BoxCollider>();
             o.Add<RigidBody>()->SetKinematic(true);
         }},
        {"dynamic",
         [](SceneObject& o) {
             o.Add<BoxCollider>();
             o.Add<RigidBody>()->SetUsesGravity(false);
         }},
        {"character", [](SceneObject& o) { o.Add<CharacterController>(); }},
    };
    // Five kinds in four ways make twenty cases, each with a new zone and a new visitor.
    for (const Kind& kind : kinds)
        for (const Way& way : ways) {
            SCOPED_TRACE(std::string(kind.Name) + ", " + way.Name);
            SceneObject& zone = Zone({0, 0, 0});
            SceneObject& visitor = Empty({5, 0, 0});
            visitor.SetName("visitor");
            kind.Add(visitor);
            Witness* witness = zone.Get<Witness>();
            Run(0.04f);
            EXPECT_EQ(witness->Take(), "");
            way.In(visitor);
            Run(0.04f);
            // The whole text is compared, so a second report of the same entry would fail as well.
            EXPECT_EQ(witness->Take(), "+visitor");
            way.Out(visitor);
            Run(0.04f);
            EXPECT_EQ(witness->Take(), "-visitor");
            Gone(visitor);
            Gone(zone);
            // One step with both gone, before the next pair is built in the same place.
            Run(0.02f);
        }
}

TEST_F(TriggerEvents, ReportsAnObjectAlreadyInsideAndItsDestruction) {
    // ( [crate] )     the zone appears around a crate, then the crate is destroyed
    SceneObject& crate = Box({0, 0, 0}, Vector3{0.5f});
    crate.SetName("crate");
    RigidBody* body = crate.Add<RigidBody>();
    body->SetUsesGravity(false);
    // Long enough for the crate to fall asleep. A sleeping body doesn't move, so the zone has to
    // find it by its own appearance.
    Run(2);
    ASSERT_TRUE(body->IsSleeping());
    SceneObject& zone = Zone({0, 0, 0});
    Run(0.04f);
    EXPECT_EQ(zone.Get<Witness>()->Take(), "+crate");
    Gone(crate);
    // Delivers the event without another step; leaving must be reported although the crate no
    // longer exists.
    Physics::DeliverEvents();
    EXPECT_EQ(zone.Get<Witness>()->Take(), "-crate");
}

TEST_F(TriggerEvents, ABodyIsNotifiedOfAllItsZones) {
    // collector { (near) (far) }  one component above two volumes; its own parts don't count
    SceneObject& collector = Empty({0, 0, 0});
    collector.SetName("collector");
    collector.Add<RigidBody>()->SetKinematic(true);
    collector.Add<BoxCollider>()->SetSize(Vector3{0.2f});
    // The witness sits beside the body, while the two volumes are on children. Their events have
    // to find their way up to it.
    Witness* witness = collector.Add<Witness>();
    for (const float radius : {1.0f, 3.0f}) {
        auto* sphere = Empty({0, 0, 0}, &collector.GetTransform()).Add<SphereCollider>();
        sphere->SetTrigger(true);
        sphere->SetRadius(radius);
    }
    SceneObject& loot = Empty({0, 0, 9});
    loot.SetName("loot");
    loot.Add<SphereCollider>()->SetTrigger(true);
    Run(0.04f);
    // The box and both volumes overlap one another from the start, which must not count as they
    // belong to the same body.
    EXPECT_EQ(witness->Take(), "");
    collector.GetTransform().SetPosition({0, 0, 6.5f});
    Run(0.04f);
    // From z = 6.5 the far volume reaches 9.5 and touches the loot at 9. The near one ends at 7.5.
    EXPECT_EQ(witness->Take(), "+loot");
    collector.GetTransform().SetPosition({0, 0, 8.5f});
    Run(0.04f);
    // The far volume already holds the loot and stays silent. The two new words come from the near
    // volume and from the collector's box, which enters the loot's own trigger.
    EXPECT_EQ(witness->Take(), "+loot +loot");
}

}  // namespace
}  // namespace engine
