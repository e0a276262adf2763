#include "engine/render/Visibility.h"

#include <gtest/gtest.h>

#include "engine/base/Quaternion.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/render/LodGroup.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/render/VisibleWorld.h"
#include "engine/scene/SceneObject.h"

namespace visibility_test {

using namespace engine;

struct VisibilityTest : testing::Test {
    VisibilityTest() {
        FrameLoop::Reset();
        Model.Shapes.emplace_back();
        Eye = Make("eye", {0, 0, 0})->Add<Camera>();
        Eye->Object().SetTag("MainCamera");
    }
    ~VisibilityTest() override {
        for (SceneObject* object : _objects) object->Destroy();
        FrameLoop::Reset();
    }
    SceneObject* Make(const char* name, Vector3 at) {
        _objects.push_back(SceneObject::Create(name));
        _objects.back()->GetTransform().SetPosition(at);
        return _objects.back();
    }
    ShapeRenderer& Box(Vector3 at) {
        auto& box = *Make("box", at)->Add<ShapeRenderer>();
        box.SetModel(&Model);
        return box;
    }
    static void Frame() { FrameLoop::Step(1 / 60.0f); }

    ShapeModel Model;
    Camera* Eye;

private:
    std::vector<SceneObject*> _objects;
};

//   seen: |#|        the view is 50 degrees high; there is no picture
//   eye >------      ahead, behind, above it, too far away, on a layer it ignores
TEST_F(VisibilityTest, WorksWithoutAPicture) {
    Eye->CullingMask = ~(1u << 20);
    ShapeRenderer &ahead = Box({0, 0, 10}), &behind = Box({0, 0, -10}), &above = Box({0, 8, 10}),
                  &edge = Box({0, 5, 10}), &far = Box({0, 0, 900}), &left = Box({0, 0, 12});
    left.Object().SetLayer(20);
    std::string heard;
    ahead.OnBecameVisible().Add({&ahead, [&] { heard += "+"; }});
    ahead.OnBecameInvisible().Add({&ahead, [&] { heard += "-"; }});
    Frame();
    EXPECT_TRUE(ahead.IsVisible());
    EXPECT_TRUE(edge.IsVisible());
    for (const ShapeRenderer* hidden : {&behind, &above, &far, &left}) EXPECT_FALSE(hidden->IsVisible());

    Eye->GetTransform().SetRotation(FromEuler({0, 180, 0}));
    Frame();
    EXPECT_FALSE(ahead.IsVisible());
    EXPECT_TRUE(behind.IsVisible());
    Eye->GetTransform().SetRotation({1, 0, 0, 0});
    Frame();
    ahead.SetForcedOff(true);
    Frame();
    EXPECT_TRUE(ahead.IsActiveAndEnabled());
    EXPECT_EQ(heard, "+-+-");
}

TEST_F(VisibilityTest, LevelsOfDetailFollowTheDistance) {
    SceneObject* car = Make("car", {0, 0, 4});
    std::vector<LodGroup::Level> levels;
    for (float share : {0.3f, 0.05f}) {
        ShapeRenderer& part = *car->Add<ShapeRenderer>();
        part.SetModel(&Model);
        levels.push_back({share, {&part}});
    }
    Renderer &fine = *levels[0].Renderers[0], &rough = *levels[1].Renderers[0];
    LodGroup& group = *car->Add<LodGroup>();
    group.SetLevels(levels);
    group.RecalculateBounds();
    auto shown = [&] { return std::string(fine.IsVisible() ? "fine" : "") + (rough.IsVisible() ? "rough" : ""); };
    for (auto [distance, expected] : {std::pair{2.0f, "fine"}, {10.0f, "rough"}, {60.0f, ""}, {3.0f, "fine"}}) {
        car->GetTransform().SetPosition({0, 0, distance});
        Frame();
        EXPECT_EQ(shown(), expected) << distance;
    }
    LodGroup::SetFirstLevel(1);
    Frame();
    EXPECT_EQ(shown(), "rough");
    group.ForceLevel(0);
    car->GetTransform().SetPosition({0, 0, 60});
    Frame();
    EXPECT_EQ(shown(), "fine");
    group.SetEnabled(false);
    Frame();
    EXPECT_EQ(shown(), "finerough");
}

// Lamps light the walls of a street up to a height above it, even if something has sunk into the sea beside it.
//   light    _o_  _o_  _o_  _o_ |~~~~
//                               |  x
TEST_F(VisibilityTest, FallenObjectsDoNotLowerTheStreet) {
    Model.Marks.emplace_back();
    for (float x : {-6.0f, -3.0f, 0.0f, 3.0f}) Box({x, 3.4f, 10});
    Box({6, -40, 10});
    VisibleWorld seen;
    seen.Gather(*Eye, 720, 1, 0);
    EXPECT_FLOAT_EQ(seen.GroundHeight, 3.4f);
}

//            5          0: completely behind the house; 1, 2: above its roof, or partly; 3: partly beside it;
//    4   [house] 3      4: beside it; 5: far behind it, but taller; 6: in front of it
//            6
TEST_F(VisibilityTest, AHouseHidesWhatIsCompletelyBehindIt) {
    ShapeModel house;
    house.Shapes.push_back({.Look = Surface::Wall, .Size = {8, 6, 2}});
    for (const float turned : {0.0f, 35.0f}) {
        SceneObject* object = Make("house", {0, 0, 12});
        object->GetTransform().SetRotation(FromEuler({0, turned, 0}));
        object->Add<ShapeRenderer>()->SetModel(&house);
        const struct {
            Vector3 Place;
            float Tall;
            bool IsSeen;
        } cases[] = {{{0, 0, 20}, 1, false},   {{0, 7.5f, 20}, 1, true}, {{0, 5.5f, 20}, 1, true},
                     {{7.3f, 0, 20}, 1, true}, {{-10, 0, 20}, 1, true},  {{0, 0, 60}, 40, true},
                     {{0, 0, 6}, 1, true}};
        for (const auto& one : cases) {
            ShapeRenderer& box = Box(one.Place);
            box.GetTransform().SetLocalScale({1, one.Tall, 1});
            VisibleWorld seen;
            seen.Gather(*Eye, 720, 0, 0);
            EXPECT_EQ(seen.ShapeCount, one.IsSeen ? 2 : 1) << turned << " " << &one - cases;
            box.Object().SetActive(false);
        }
        object->SetActive(false);
    }
}

TEST_F(VisibilityTest, PointsOnTheScreen) {
    Screen::SetSize(1600, 900);
    Eye->GetTransform().SetPosition({5, 2, 0});
    Eye->GetTransform().SetRotation(FromEuler({10, 90, 0}));
    const Vector3 point = Eye->ScreenToWorld({400, 600, 7});
    const Vector3 back = Eye->WorldToScreen(point);
    EXPECT_NEAR(back.x, 400, 0.1f);
    EXPECT_NEAR(back.y, 600, 0.1f);
    EXPECT_NEAR(back.z, 7, 0.01f);
    EXPECT_GT(point.x, 5);  // it looks along x
    EXPECT_GT(point.z, 0);  // and z is on its left
    EXPECT_LT(Eye->WorldToView({0, 2, 0}).z, 0);
    Screen::SetSize(1280, 720);
}

}  // namespace visibility_test
