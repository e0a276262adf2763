/*
 * Checks interface helpers on a canvas of 2160 by 1080: safe areas, number texts, press and scale
 * animations, joints and world-to-screen mapping. Objects are made under one canvas root, and
 * animations move on only when Frames steps the loop, by a tenth of a second unless told
 * otherwise. Screen size and loop are global, so the destructor puts them back for the tests that
 * follow.
 */
#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/Text.h"
#include "game/common/input/DragThresholdUtil.h"
#include "game/common/tweens/TweenUtility.h"
#include "game/ui/widgets/AnimatedImage.h"
#include "game/ui/widgets/CanvasSafeArea.h"
#include "game/ui/widgets/NumberText.h"
#include "game/ui/widgets/RectTransformJoint.h"
#include "game/ui/widgets/StyledText.h"
#include "game/ui/widgets/UIScalableObject.h"
#include "game/ui/widgets/UiUtility.h"
#include "game/ui/widgets/UpdatableText.h"

namespace game {
namespace {

struct UiHelpersTest : testing::Test {
    UiHelpersTest() { Screen::SetSize(2160, 1080); }
    ~UiHelpersTest() override {
        Screen::SetSize(1280, 720);
        FrameLoop::Reset();
    }
    // With active false, a test can set up components before anything starts on activation.
    UiTransform& Make(const char* name, Vector2 size, bool active = true) {
        auto* object = SceneObject::Create(name, &Root->GetTransform(), active);
        object->GetUiTransform()->SizeDelta = size;
        return *object->GetUiTransform();
    }
    static void Frames(int count, float seconds = 0.1f) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
    }
    // Member initializers run before the constructor body, so the canvas is created before the
    // screen gets its new size.
    SceneObject* Root = SceneObject::CreateCanvas("Canvas");
};

// A notch 100 pixels wide on the left.
TEST_F(UiHelpersTest, PanelsStayInsideTheSafeArea) {
    SafeArea::Set(Rect{{100, 50}, {2060, 1030}});
    UiTransform& panel = Make("Panel", Vector2{0});
    panel.Object().Add<RectTransformSafeArea>();
    EXPECT_FLOAT_EQ(panel.AnchorMin.x, 100 / 2160.0f);
    EXPECT_FLOAT_EQ(panel.AnchorMax.x, 1);
    // The safe area also starts 50 pixels up, but only the horizontal inset is applied: the panel
    // keeps the full height.
    EXPECT_FLOAT_EQ(panel.AnchorMin.y, 0);
    EXPECT_FLOAT_EQ(panel.AnchorMax.y, 1);

    Screen::SetSize(2000, 1600);  // a folded-out phone
    SafeArea::Set(Rect{{80, 0}, {1920, 1600}});
    // The panel follows a changed screen with the next frame, without a call from outside.
    Frames(1);
    EXPECT_FLOAT_EQ(panel.LocalRect().Size.x, 1920) << "there is room for every window beside the notch";
}

TEST_F(UiHelpersTest, NumbersBecomeTexts) {
    auto* text = Make("Text", Vector2{0}).Object().Add<Text>();
    auto shown = [&](auto&&... arguments) {
        NumberText::SetText(*text, arguments...);
        return text->GetText();
    };
    EXPECT_EQ(shown(-120, "x", "%"), "x-120%");
    // The lowest 64-bit value has no positive counterpart, so it can't be formatted by negating it
    // first.
    EXPECT_EQ(shown(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808");
    // For fractions the second argument is the largest number of decimals; trailing zeros are
    // dropped.
    EXPECT_EQ(shown(2.50f, 3), "2.5");
    EXPECT_EQ(shown(2.0, 3), "2");
    // A value that shrinks to zero loses its minus sign too.
    EXPECT_EQ(shown(-0.001f, 2), "0");
    // Digits are cut, not rounded, or this would be 7.06.
    EXPECT_EQ(shown(7.059, 2), "7.05");
    EXPECT_THROW(shown(1, std::string(64, 'x')), ArgumentOutOfRangeError);
    EXPECT_THROW(shown(std::nan(""), 2), ArgumentOutOfRangeError);

    UpdatableText updatable{text, "{0}/{1}", ""};
    updatable.Update(2, 5);
    EXPECT_EQ(text->GetText(), "2/5");
    // Without a pattern the number stands alone.
    updatable.pattern = "";
    updatable.Update(2.5f);
    EXPECT_EQ(text->GetText(), "2.5");
    // A phrase takes precedence over the number, and an unknown one is shown as it is.
    updatable.frase = "Shop/Unknown";
    updatable.Update(2);
    EXPECT_EQ(text->GetText(), "Shop/Unknown");
    // 0.5 * 255 = 127.5 becomes 128, which is 80 in hex; alpha is left out.
    EXPECT_EQ(StyledText::SetColor("a", {1, 0.5f, 0, 1}), "<color=#FF8000>a</color>");
}

TEST_F(UiHelpersTest, APressedPictureComesBackFromWhereItWas) {
    UiTransform& rect = Make("Button", {100, 50});
    rect.Object().Add<Image>();
    rect.Object().Add<Button>();
    UiSettings& settings = UiSettings::Instance();
    settings.scaleDlt = {1, 1, 0};
    settings.touchAnimationDuration = settings.touchUpAnimationDuration = 1;
    auto* picture = rect.Object().Add<AnimatedImage>();
    // Presses must animate in a paused game as well, so game time stands still from here on.
    Clock::SetTimeScale(0);
    picture->OnPointerDown({});
    Frames(5);
    // Half of the one-second animation adds half of the scale delta: 1 + 0.5.
    EXPECT_NEAR(rect.LocalScale().x, 1.5f, 0.01f);
    picture->OnPointerUp({});
    Frames(1);
    // Release starts from the 1.5 reached so far; a jump to the full 2 would fail here.
    EXPECT_LE(rect.LocalScale().x, 1.51f);
    // With the frame above this makes 1.2 s, enough for the one-second way back.
    Frames(11);
    EXPECT_FLOAT_EQ(rect.LocalScale().x, 1);
    picture->SetIsEnabled(false);
    picture->OnPointerDown({});
    Frames(5);
    EXPECT_FLOAT_EQ(rect.LocalScale().x, 1);
}

//   +---anchor---+ o   at 90°: the middle of the right border
TEST_F(UiHelpersTest, AJointPinsToABorder) {
    UiTransform &anchor = Make("Anchor", {200, 100}), &pinned = Make("Pinned", {10, 10});
    auto* joint = anchor.Object().Add<RectTransformJoint>();
    joint->anchor = &anchor;
    joint->connectedRect = &pinned;
    joint->UpdateAngle(90);
    Frames(2);
    // The anchor sits in the middle of the screen at 1080, 540, and half its width of 200 leads to
    // its right border.
    EXPECT_LT(Distance(Vector2(pinned.Position()), Vector2{1080 + 100, 540}), 0.1f);
}

TEST_F(UiHelpersTest, ScalesBackAndForth) {
    // Made inactive, because scaling starts on activation and needs the final scale and the
    // handler by then.
    UiTransform& rect = Make("Arrow", {10, 10}, false);
    auto* scalable = rect.Object().Add<UIScalableObject>();
    scalable->finalScale = Vector3{2};
    int ends = 0;
    scalable->FinishAction().Add({scalable, [&] { ++ends; }});
    rect.Object().SetActive(true);
    Frames(10);
    EXPECT_NEAR(rect.LocalScale().x, 2, 0.01f);
    // The loop has turned round: half a second back from 2 towards 1 gives 1.5.
    Frames(5);
    EXPECT_NEAR(rect.LocalScale().x, 1.5f, 0.01f);
    scalable->loop = false;
    scalable->StartScaling(0.2f);
    Frames(4);
    // Only the run without a loop reports its end; the turns before it did not count.
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(rect.LocalScale().x, 2);
}

TEST_F(UiHelpersTest, ArrowsBobWhileTheGameIsPaused) {
    UiTransform& rect = Make("Arrow", {10, 10});
    Clock::SetTimeScale(0);
    MoveAnimationConfig config;
    config.durationToEndPosition = config.durationToStartPosition = 1;
    config.endPosition = {0, 30};
    config.ease = Ease::Linear;
    Tween bobbing = TweenUtility::StartMove(rect, config);
    Frames(10);
    // One frame moves the arrow 30 * 0.1 = 3 units, so the tolerance allows being one frame off.
    EXPECT_NEAR(rect.AnchoredPosition.y, 30, 3.1f);
    Frames(10);
    EXPECT_NEAR(rect.AnchoredPosition.y, 0, 3.1f);
    Frames(100);
    EXPECT_TRUE(bobbing.IsPlaying());
    // The animation repeats without end, so the test has to stop it.
    bobbing.Kill();
}

TEST_F(UiHelpersTest, FindsPlacesOfTheWorldOnTheScreen) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    Canvas* canvas = Root->Get<Canvas>();
    EXPECT_EQ(UiUtility::WorldToUISpace(canvas, {0, 0, 10}, camera), Vector3(1080, 540, 1));
    // The sign of z tells whether the point is in front of the camera or behind it.
    EXPECT_EQ(UiUtility::WorldToUISpace(canvas, {0, 0, -10}, camera).z, -1);
    // Without a camera a fixed position with z 0 comes back instead of a failure.
    EXPECT_EQ(UiUtility::WorldToUISpace(canvas, {0, 0, 10}, nullptr), Vector3(1500, 2000, 0));
    EXPECT_EQ(DragThresholdUtil::ThresholdFor(10, 480), 30);
    // The threshold grows with the second argument but does not shrink below the given 10.
    EXPECT_EQ(DragThresholdUtil::ThresholdFor(10, 120), 10);
}

}  // namespace
}  // namespace game
