/*
 * Drives the on-screen controls with pointer events and checks the input values or callbacks that
 * come out. A test reads one control from a layout text under a new canvas, places fingers
 * relative to the middle of the screen and steps the frame loop where the control needs it. Making
 * the control also stores the canvas scale that At uses to turn canvas units into a screen
 * position, so the control has to be made first. Most tests call the handlers directly; the one
 * about the waiting thumb goes through Pointers, as it depends on a finger that stays down.
 */
#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/input/InputControls.h"
#include "engine/input/Pointers.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Windows.h"
#include "game/ui/controls/Joystick.h"
#include "game/ui/controls/JoystickEventsBridge.h"
#include "game/ui/controls/PressButtons.h"
#include "game/ui/controls/RotationJoystick.h"
#include "game/ui/controls/ScreenButton.h"

namespace game {
namespace {

/// A stick whose base has a radius of 100 canvas units.
struct ScreenControlsTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    template <class T> T& Make(std::string node) {
        SceneObject* canvas = SceneObject::CreateCanvas("canvas");
        SceneObject* made = Windows::Read(node, "test", &canvas->GetTransform());
        // A frame runs before the scale is read and before a test touches the control.
        Frame();
        _scale = canvas->Get<Canvas>()->ScaleFactor();
        return *made->Get<T>();
    }
    // The kind names the view of the outer box and the fields configure it. The background is 200
    // units wide, so a push of 50 units from its middle gives 50 / 100 = 0.5.
    Joystick& MakeStick(const std::string& kind, const std::string& fields) {
        return Make<Joystick>("[\"box " + kind + "\", {\"stretch\": 0, \"view\": {" + fields +
                              "}}, [\"box background\", {\"w\": 200, \"h\": 200}, [\"box handle\"]]]");
    }
    static void Frame() { FrameLoop::Step(1 / 60.0f); }
    PointerEvent At(Vector2 way, int finger = 1) const {  // canvas units from the middle of the screen
        PointerEvent event;
        event.Id = finger;
        event.Position = Vector2{640, 360} + way * _scale;
        return event;
    }
    // Steps a frame before reading, so the result is what the game would see in the frame after
    // the pointer event.
    static Vector2 Sent() {
        Frame();
        return InputControls::Read("screen/move");
    }
    float _scale = 1;
};

TEST_F(ScreenControlsTest, AStickReportsItsDirection) {
    struct Case {
        const char* Fields;
        Vector2 Way, Sent;
    };
    // A push of 200 units is cut to length 1. With a dead zone of 0.2, 10 units are 0.1 and count
    // as nothing. Snapping turns one axis into 0 or a full 1 by the direction of the push: (30,
    // 52) leans far enough to the side for x = 1, (14, 52) doesn't, and y stays 0.52 in both.
    for (const Case& test : {Case{"", {50, 0}, {0.5f, 0}},
                             {"", {0, 200}, {0, 1}},
                             {"\"deadZone\": 0.2", {10, 0}, {0, 0}},
                             {"\"axisOptions\": \"Horizontal\"", {0, 80}, {0, 0}},
                             {"\"snapX\": true", {30, 52}, {1, 0.52f}},
                             {"\"snapX\": true", {14, 52}, {0, 0.52f}},
                             {"\"snapY\": true", {52, 9}, {0.52f, 0}}}) {
        Joystick& stick = MakeStick("FixedJoystick", test.Fields);
        stick.OnPointerDown(At(test.Way));
        EXPECT_LT(Distance(Sent(), test.Sent), 0.01f) << test.Fields << test.Way.x;
        stick.OnPointerUp(At(test.Way));
        EXPECT_EQ(Sent(), Vector2{0});
        stick.OnDrag(At({80, 0}));
        EXPECT_EQ(Sent(), Vector2{0}) << "nobody holds it any more";
        // Removes the stick before the next case makes its own, as they all report to the same
        // control.
        stick.Object().Destroy();
    }
}

TEST_F(ScreenControlsTest, AFloatingStickComesToTheFinger) {
    // The stick starts far from the finger. A zero right after the touch at (100, 50) shows that
    // its base has moved there, and the drag to (150, 50) is then 50 / 100 = 0.5.
    Joystick& stick = MakeStick("FloatingJoystick", "\"InitialAnchoredPosition\": [-300, 0]");
    stick.OnPointerDown(At({100, 50}));
    EXPECT_EQ(Sent(), Vector2{0});
    stick.OnDrag(At({150, 50}));
    EXPECT_LT(Distance(Sent(), Vector2{0.5f, 0}), 0.01f);
    stick.Object().SetActive(false);
    EXPECT_EQ(Sent(), Vector2{0}) << "hidden, it lets go";
}

// A cutscene hides the stick while the thumb keeps pushing it: afterwards the hero goes on running.
TEST_F(ScreenControlsTest, AReturningStickIsPushedByTheWaitingThumb) {
    Joystick& stick = MakeStick("FloatingJoystick", "");
    // The press is at the same place as At({0, 0}), but it reaches the stick through the frame
    // loop.
    Pointers::Press(1, {640, 360});
    Frame();
    // Pointers takes screen positions, so the 50 canvas units are scaled by hand here.
    Pointers::Move(1, Vector2{640, 360} + Vector2{50, 0} * _scale);
    EXPECT_LT(Distance(Sent(), Vector2{0.5f, 0}), 0.01f);
    stick.Object().SetActive(false);
    EXPECT_EQ(Sent(), Vector2{0});
    // The finger was never lifted and doesn't move again: the stick has to pick up the waiting
    // pointer together with its earlier offset from the point of the press.
    stick.Object().SetActive(true);
    Frame();
    EXPECT_LT(Distance(Sent(), Vector2{0.5f, 0}), 0.01f);
    Pointers::Release(1);
    EXPECT_EQ(Sent(), Vector2{0});
}

TEST_F(ScreenControlsTest, AButtonWorksLikeAKey) {
    // The action id becomes the last part of the control's path, "screen/Attack".
    auto& button = Make<StandaloneMouseClickButton>(
        R"(["box StandaloneMouseClickButton", {"w": 50, "h": 50, "view": {"InputActionId": "Attack"}}])");
    auto isPressed = [] {
        Frame();
        return InputControls::IsPressed("screen/Attack");
    };
    // Pointer 1 is a finger and is ignored; pointer 0 counts as the mouse.
    button.OnPointerDown(At({0, 0}, 1));
    EXPECT_FALSE(isPressed()) << "this one is for the mouse";
    button.OnPointerDown(At({0, 0}, 0));
    EXPECT_TRUE(isPressed());
    // No pointer-up arrives here, so hiding the button must release the action by itself.
    button.Object().SetActive(false);
    EXPECT_FALSE(isPressed());
}

// a finger:  first movement | right | left (lost) | left
TEST_F(ScreenControlsTest, ADragTurnsTheCamera) {
    auto& area = Make<RotationJoystick>(R"(["box RotationJoystick", {"stretch": 0, "view": {"sensitivityX": 100}}])");
    PointerEvent event = At({0, 0});
    area.OnBeginDrag(event);
    std::vector<float> sent;
    // A movement of 64 at 160 dots per inch is 0.4 inch, and 0.4 * 100 sensitivity = 40. The first
    // movement and the first one after a change of direction give 0.
    for (float way : {64, 64, -64, -64}) {
        event.Movement = {way, 0};
        area.OnDrag(event);
        sent.push_back(InputControls::Read("screen/look/delta").x);
        Frame();
    }
    EXPECT_EQ(sent, (std::vector<float>{0, 40, 0, -40}));
    area.OnEndDrag(event);
    // The drag has ended, so a further movement must not turn the camera.
    event.Movement = {-64, 0};
    area.OnDrag(event);
    EXPECT_EQ(InputControls::Read("screen/look/delta"), Vector2{0});
}

TEST_F(ScreenControlsTest, AnInchOfMovementTurnsTheSameOnEveryScreen) {
    auto& area = Make<RotationJoystick>(R"(["box RotationJoystick", {"stretch": 0}])");
    // Taken before a density is set: 160 dots then count as one inch, the measure for the cases
    // below.
    const Vector2 unknown = area.OffsetOf({160, 160});  // on a normal screen
    // As many dots as the density make one inch, so the offset has to come out the same for each
    // screen.
    for (const float density : {96.0f, 214.0f, 395.0f}) {
        Device::SetDotsPerInch(density);
        EXPECT_LT(Distance(area.OffsetOf({density, density}), unknown), 0.01f) << density;
    }
}

struct Pressed : Component, IPointerDownHandler, IPointerUpHandler {
    void OnPointerDown(const PointerEvent&) override { Log += "down "; }
    void OnPointerUp(const PointerEvent&) override { Log += "up "; }
    std::string Log;
};

TEST_F(ScreenControlsTest, TheFirstFingerPressesAndTheLastOneReleases) {
    // The area reaches 100 units from the middle, so a finger at 150 lies outside and one at 20
    // inside.
    auto& bridge = Make<JoystickEventsBridge>(R"(["box JoystickEventsBridge", {"w": 200, "h": 200}])");
    auto* pressed = SceneObject::Create("pressed")->Add<Pressed>();
    bridge.downHandlers = {pressed};
    bridge.upHandlers = {pressed};
    bridge.OnPointerDown(At({150, 0}, 1));
    bridge.OnPointerUp(At({150, 0}, 1));
    EXPECT_EQ(pressed->Log, "") << "it lay beside the area";
    bridge.OnPointerDown(At({0, 0}, 1));
    bridge.OnPointerDown(At({20, 0}, 2));
    // The second finger still holds the area, so lifting the first must not call the up handlers
    // yet.
    bridge.OnPointerUp(At({0, 0}, 1));
    EXPECT_EQ(pressed->Log, "down ");
    bridge.OnPointerUp(At({0, 0}, 2));
    EXPECT_EQ(pressed->Log, "down up ");
}

TEST_F(ScreenControlsTest, AHeldButtonIsReleasedOnce) {
    auto& button = Make<SkillInputButton>(R"(["box SkillInputButton", {"w": 100, "h": 100}])");
    int presses = 0, releases = 0;
    button.OnPress().Add({&button, [&] { ++presses; }});
    button.OnRelease().Add({&button, [&] { ++releases; }});
    button.OnPointerDown(At({0, 0}));
    Frame();
    // OnPress is called for each frame in which the button is held, so two frames give two
    // presses.
    Frame();
    // 90 units is beyond the button's half width of 50. Leaving already releases it, so the
    // pointer-up that follows must not count as a second release.
    button.OnPointerExit(At({90, 0}));
    button.OnPointerUp(At({90, 0}));
    Frame();
    EXPECT_EQ(presses, 2);
    EXPECT_EQ(releases, 1);
    button.OnPointerDown(At({0, 0}));
    // The release comes at once from hiding, with no frame and no pointer-up.
    button.Object().SetActive(false);
    EXPECT_EQ(releases, 2) << "nobody can lift a finger off what is gone";
}

}  // namespace
}  // namespace game
