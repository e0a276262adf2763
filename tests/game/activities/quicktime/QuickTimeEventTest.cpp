#include "game/activities/quicktime/IQuickTimeEvent.h"

#include "game/activities/quicktime/QuickTimeEventConfiguration.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/quickTimeEvents/QuickTimeEventsPopupViewModel.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct QuickTimeEventTest : WholeGameTest, Lifetime {
    QuickTimeEventConfiguration Config;
    std::shared_ptr<IQuickTimeEvent> Event;
    int Completed = 0, Failed = 0;

    static std::shared_ptr<QteButtonStepConfiguration> Button(float tap, float seconds) {
        auto button = std::make_shared<QteButtonStepConfiguration>();
        button->oneTapFillAmount = tap;
        button->maxDuration = seconds;
        return button;
    }
    void Start() {
        Event = Query::Game().Resolve<IQuickTimeEventFactory>()->Create(Config);
        Event->OnComplete().Add({this, [this] { ++Completed; }});
        Event->OnFailed().Add({this, [this] { ++Failed; }});
        Event->Start();
    }
    static void Tap(std::size_t button) {
        auto* popup = Query::Game().Resolve<IWindowProvider>()->GetPopup<QuickTimeEventsPopupViewModel>();
        popup->Buttons.Items()[button]->Click.Execute();
    }
};

TEST_F(QuickTimeEventTest, TapsFillAButtonAndTheNextStepFollows) {
    auto wait = std::make_shared<QteWaitStepConfiguration>();
    wait->duration = 0.5f;
    Config.steps = {Button(0.5f, 2), wait, Button(1, 1)};
    Start();
    Tap(0);
    EXPECT_FLOAT_EQ(Event->Progress().Value(), 0.25f);  // half of the first of two buttons
    Tap(0);
    Step(20);
    EXPECT_FLOAT_EQ(Event->Progress().Value(), 0.5f);
    Step(20);
    Tap(0);
    EXPECT_EQ(Completed, 1);
    EXPECT_EQ(Failed, 0);
}

TEST_F(QuickTimeEventTest, ATimeoutFailsTheParallelSteps) {
    auto both = std::make_shared<QteParallelStepsConfiguration>();
    both->parallelSteps = {Button(1, 1), Button(1, 0.5f)};
    Config.steps = {both, Button(1, 1)};
    Start();
    Tap(0);
    Step(40);
    EXPECT_EQ(Failed, 1);
    EXPECT_EQ(Completed, 0);
}

}  // namespace
}  // namespace game
