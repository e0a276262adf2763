#include "engine/scene/SceneObject.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/scene/PlacementWatcher.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

std::string s_log;
std::function<void(char)> s_inHook;

void Note(char hook) {
    s_log += hook;
    if (s_inHook) s_inHook(hook);
}

struct INoisy {
    virtual ~INoisy() = default;
    virtual char Sound() = 0;
};
struct Noisy : Component, INoisy {
    char Sound() override { return 'n'; }

protected:
    void OnCreated() override { Note('c'); }
    void OnEnabled() override { Note('e'); }
    void OnStart() override { Note('s'); }
    void OnUpdate() override { Note('u'); }
    void OnLateUpdate() override { Note('l'); }
    void OnDisabled() override { Note('d'); }
    void OnDestroyed() override { Note('x'); }
};
struct Quiet : Component {};

struct SceneObjectTest : testing::Test {
    void SetUp() override { s_log.clear(); }
    void TearDown() override {
        s_inHook = nullptr;
        FrameLoop::Reset();
    }
    static std::string Frames(int count) {
        s_log.clear();
        for (int i = 0; i < count; ++i) FrameLoop::Step(0.01f);
        return s_log;
    }
};

TEST_F(SceneObjectTest, HooksComeInOrderAndOnlyWhileItIsOn) {
    SceneObject* parent = SceneObject::Create("parent", nullptr, false);
    SceneObject* object = SceneObject::Create("object", &parent->GetTransform());
    object->Add<Noisy>();
    EXPECT_EQ(Frames(1), "");
    parent->SetActive(true);
    EXPECT_EQ(s_log, "ce");
    EXPECT_EQ(Frames(2), "sulul");
    s_log.clear();
    parent->SetActive(false);
    EXPECT_EQ(s_log, "d");
    parent->SetActive(true);
    EXPECT_EQ(s_log, "de");
    EXPECT_EQ(Frames(1), "ul");
    parent->Destroy();
    object->Destroy();
    EXPECT_TRUE(object->IsDoomed());
    EXPECT_EQ(Frames(1), "uldx");
}

TEST_F(SceneObjectTest, AHookMaySwitchItsOwnObjectOff) {
    s_inHook = [](char hook) {
        if (hook == 'c') Scene::FindFirst<Noisy>()->Object().SetActive(false);
    };
    SceneObject* object = SceneObject::Create("object");
    object->Add<Noisy>();
    EXPECT_EQ(s_log, "c");
    EXPECT_EQ(Frames(1), "");
    object->SetActive(true);
    EXPECT_EQ(s_log, "e");
}

TEST_F(SceneObjectTest, AnErrorInOneComponentDoesNotStopTheOthers) {
    for (int i = 0; i < 2; ++i) SceneObject::Create("object")->Add<Noisy>();
    Frames(1);
    s_inHook = [](char) { throw InvalidOperationError("meant to be"); };
    EXPECT_EQ(Frames(1), "uull");
}

TEST_F(SceneObjectTest, ComponentsAreFoundByClassAndByInterface) {
    SceneObject* root = SceneObject::Create("root", nullptr, false);
    SceneObject* off = SceneObject::Create("off", &root->GetTransform(), false);
    SceneObject* deep = SceneObject::Create("deep", &off->GetTransform());
    Noisy* noisy = deep->Add<Noisy>();
    Quiet* quiet = root->Add<Quiet>();
    EXPECT_EQ(deep->Get<INoisy>(), noisy);
    EXPECT_EQ(deep->Get<INoisy>()->Sound(), 'n');
    EXPECT_EQ(root->Get<INoisy>(), nullptr);
    EXPECT_EQ(root->GetInChildren<INoisy>(), nullptr);  // it is below an inactive one
    EXPECT_EQ(root->GetInChildren<INoisy>(true), noisy);
    EXPECT_EQ(root->GetInChildren<Quiet>(), quiet);  // the root itself is inactive, but still searched
    EXPECT_EQ(deep->GetInParents<Quiet>(true), quiet);
    EXPECT_EQ(root->GetTransform().Find("off/deep"), &deep->GetTransform());
}

TEST_F(SceneObjectTest, DestroyedObjectsCountAsAbsent) {
    SceneObject* object = SceneObject::Create("object");
    Ref<INoisy> noisy = object->Add<Noisy>();
    Ref<Transform> transform = &object->GetTransform();
    object->Destroy();
    EXPECT_NE(noisy, nullptr);
    Frames(1);
    EXPECT_EQ(noisy, nullptr);
    EXPECT_EQ(transform, nullptr);
    EXPECT_TRUE(Scene::Active().Roots().empty());
}

TEST_F(SceneObjectTest, DelayedDestructionFollowsGameTime) {
    Ref<SceneObject> object = SceneObject::Create("object");
    object->Destroy(0.02f);
    Frames(1);
    EXPECT_NE(object, nullptr);
    Frames(2);
    EXPECT_EQ(object, nullptr);
}

struct Sleeper : Component {
    Routine Sleep() {
        for (;;) {
            co_await NextFrame{};
            s_log += 'z';
        }
    }
};
TEST_F(SceneObjectTest, ARoutineEndsWhenItsComponentIsSwitchedOff) {
    SceneObject* object = SceneObject::Create("object");
    auto* sleeper = object->Add<Sleeper>();
    Routine routine = sleeper->StartRoutine(sleeper->Sleep());
    EXPECT_EQ(Frames(2), "zz");
    object->SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_THROW(sleeper->StartRoutine(sleeper->Sleep()), InvalidOperationError);
}

void ExpectNear(Vector3 actual, Vector3 expected) {
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(actual[i], expected[i], 1e-5) << "component " << i;
}

// parent at x = 10, turned to look along x, twice as large; child 1 m ahead of it
TEST_F(SceneObjectTest, TransformsFollowTheirParents) {
    Transform& parent = SceneObject::Create("parent")->GetTransform();
    parent.SetPosition({10, 0, 0});
    parent.SetForward({1, 0, 0});
    parent.SetLocalScale(Vector3{2});
    Transform& child = SceneObject::Create("child", &parent)->GetTransform();
    child.SetLocalPosition({0, 0, 1});
    ExpectNear(child.Position(), {12, 0, 0});
    ExpectNear(child.Right(), {0, 0, -1});
    ExpectNear(child.ToLocal(child.ToWorld({1, 2, 3})), {1, 2, 3});

    child.SetParent(nullptr);
    ExpectNear(child.LocalPosition(), {12, 0, 0});
    child.SetParent(&parent, false);
    ExpectNear(child.Position(), {10, 0, -24});
    EXPECT_THROW(parent.SetParent(&child), InvalidOperationError);
}

// An hour of a lighthouse's beam, and half a turn.
TEST_F(SceneObjectTest, EndlessTurningStretchesNothing) {
    Transform& beam = SceneObject::Create("Beam")->GetTransform();
    const Quaternion step = AngleAxis(0.2f, {0, 1, 0});
    for (int i = 0; i < 60 * 3600 + 900; ++i) beam.SetLocalRotation(beam.LocalRotation() * step);
    EXPECT_NEAR(glm::length(beam.ToWorld({1, 0, 0})), 1, 1e-3f);
}

TEST_F(SceneObjectTest, AWatcherNoticesMovesOfParents) {
    struct Watcher : PlacementWatcher {
        int Moved = 0, Changed = 0;
        void OnMoved() override { ++Moved; }
        void OnChanged() override { ++Changed; }
    } watcher;
    Transform& parent = SceneObject::Create("parent")->GetTransform();
    Transform& child = SceneObject::Create("child", &parent)->GetTransform();
    child.Watch(watcher);
    parent.SetPosition({1, 0, 0});
    EXPECT_EQ(watcher.Moved, 1);
    parent.SetLocalScale(Vector3{3});
    EXPECT_EQ(watcher.Changed, 1);
    child.Position();
    parent.SetPosition({2, 0, 0});
    EXPECT_EQ(watcher.Moved, 2);
    child.Unwatch(watcher);
}

TEST_F(SceneObjectTest, SiblingsKeepTheirOrder) {
    Transform& parent = SceneObject::Create("parent")->GetTransform();
    for (const char* name : {"a", "b", "c", "d"}) SceneObject::Create(name, &parent);
    auto order = [&] {
        std::string names;
        for (int i = 0; i < parent.ChildCount(); ++i) {
            names += parent.Child(i)->Object().Name();
            EXPECT_EQ(parent.Child(i)->SiblingIndex(), i);
        }
        return names;
    };
    parent.Child(0)->SetSiblingIndex(2);
    EXPECT_EQ(order(), "bcad");
    parent.Child(3)->SetSiblingIndex(0);
    EXPECT_EQ(order(), "dbca");
    parent.Child(1)->Object().DestroyNow();
    EXPECT_EQ(order(), "dca");
}

}  // namespace
}  // namespace engine
