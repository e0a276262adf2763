/*
 * Checks several widgets by building a small window from layout text and looking at its components
 * after a number of frames. The windows share one canvas, and a new one is given three frames
 * before the test goes on. Frames last 0.1 s, so the step counts in the tests follow from the
 * durations of the animations; changing a duration means counting the steps again.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/Windows.h"
#include "game/common/scene/GrayscaleController.h"
#include "game/ui/common/AnimationExtensions.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/PlayerHealthBar.h"
#include "game/ui/widgets/ScrollRectExtensions.h"

namespace game {
namespace {

struct WidgetsTest : testing::Test {
    SceneObject* Screen = SceneObject::CreateCanvas("Canvas");
    ~WidgetsTest() override { FrameLoop::Reset(); }
    SceneObject& Make(std::string_view text) {
        SceneObject* window = Windows::Read(text, "window", &Screen->GetTransform(), true);
        Step(3);
        return *window;
    }
    // The path must lead to a node that has a T, as the result is dereferenced without a check.
    template <class T> static T& Find(SceneObject& window, std::string_view path) {
        return *window.GetTransform().Find(path)->Object().Get<T>();
    }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(0.1f);
    }
};

TEST_F(WidgetsTest, LockedThingsLoseTheirColoursAndGetThemBack) {
    // The controller finds its elements by node name, and the box lies one group deeper than the
    // text, so both a nested and a direct child are covered.
    SceneObject& window = Make(R"(["row", {"is": "GrayscaleController", "view": {"graphicElements": ["face", "name"]}},
        ["group", ["box face", {"color": "#FFFFFF"}]], ["text name", {"color": "#000000"}]])");
    auto& face = *window.GetInChildren<Image>();
    auto& name = *window.GetInChildren<Text>();
    window.Get<GrayscaleController>()->EnableGrayscale();
    EXPECT_EQ(face.Greyness, 1);
    EXPECT_EQ(name.Color, Color(1, 1, 1, 1));  // black turns white
    window.Get<GrayscaleController>()->DisableGrayscale();
    EXPECT_EQ(face.Greyness, 0);
    EXPECT_EQ(name.Color, Color(0, 0, 0, 1));
}

TEST_F(WidgetsTest, AListGlidesToARowButNotBeyondItsEnd) {
    SceneObject& window = Make(R"(["group", ["scroll list", {"w": 100, "h": 100}, ["column", 
        ["box", {"pref": [100, 50], "pivot": [0.5, 1]}], ["box", {"pref": [100, 50], "pivot": [0.5, 1]}],
        ["box", {"pref": [100, 50], "pivot": [0.5, 1]}], ["box", {"pref": [100, 50], "pivot": [0.5, 1]}]]]])");
    auto& list = Find<ScrollView>(window, "list");
    const struct {
        int Row;
        float Place;
    } cases[] = {{1, 50}, {3, 100}, {0, 0}};
    // Four rows of 50 make 200 units in a view of 100, so the list can move by at most 100. Row 1
    // starts at 50; row 3 starts at 150 and is held at 100; row 0 brings the list back to 0. Each
    // case glides on from where the last one ended.
    for (const auto& [row, place] : cases) {
        ScrollRectExtensions::ScrollPositionTo(list, *list.content->Child(row)->AsUi());
        Step(8);
        EXPECT_NEAR(list.content->AsUi()->AnchoredPosition.y, place, 0.1f) << row;
    }
}

TEST_F(WidgetsTest, AClipInRealTimeEndsWhileTheGameIsPaused) {
    SceneObject& window = Make(R"(["group", {"is": "ClipPlayer", "view": {"Clips": ["HitDamage_Show"]}}])");
    auto& clips = *window.Get<ClipPlayer>();
    int told = 0;
    // With a time scale of 0 the game's clock stands still, so the clip can only end by real time.
    Clock::SetTimeScale(0);
    clips.StartRoutine(AnimationExtensions::PlayUnscaled(&clips, "HitDamage_Show", {&clips, [&told] { ++told; }}));
    Step(2);  // of the clip's 0.3 s
    EXPECT_EQ(told, 0);
    // That is 0.7 s altogether, well past the end, and the callback has still come just once.
    Step(5);
    EXPECT_EQ(told, 1);
}

TEST_F(WidgetsTest, TheSecondLineOfHealthFollowsLater) {
    SceneObject& window =
        Make(R"(["group", {"is": "PlayerHealthBar", "view": {"healthSliderFillImage": "healthSlider/fill"}},
        ["slider healthImpactSlider", ["box fill"]], ["slider healthSlider", ["box fill"]]])");
    // The bar receives a pointer to this configuration, so it must stay alive while the bar is in
    // use.
    HealthBarConfiguration look;
    look.ImpactMainDuration = 0.5f;
    look.ImpactDelay = 1;
    look.ImpactShowDuration = 0.5f;
    look.LowHealthAnimation.IsActive = true;
    look.LowHealthAnimation.HealthCondition = 0.3f;
    look.LowHealthAnimation.BlinkDuration = 1;
    auto& bar = *window.Get<PlayerHealthBar>();
    bar.SetHealthBarConfiguration(&look);
    bar.Reset();
    const auto& health = Find<Slider>(window, "healthSlider");
    const auto& impact = Find<Slider>(window, "healthImpactSlider");
    bar.SetHealthImpact(0.3f);
    // After 0.8 s the main line has finished its 0.5 s, while the second still waits out its delay
    // of 1 s at full health.
    Step(8);
    EXPECT_NEAR(health.Value(), 0.3f, 0.001f);
    EXPECT_EQ(impact.Value(), 1);
    // After 2.2 s the delay of 1 s and the movement of 0.5 s are both over, so the second line has
    // caught up.
    Step(14);
    EXPECT_NEAR(impact.Value(), 0.3f, 0.001f);
    bar.SetHealthImpact(0.8f);
    // No frame runs after the change to 0.8, so neither line could have got there by animation.
    window.SetActive(false);  // jumps to its final value
    EXPECT_NEAR(health.Value(), 0.8f, 0.001f);
    EXPECT_NEAR(impact.Value(), 0.8f, 0.001f);
}

}  // namespace
}  // namespace game
