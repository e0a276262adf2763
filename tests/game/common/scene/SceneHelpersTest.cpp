/*
 * Exercises small scene components one by one: random variants, a switch bound to an input, type
 * lookup by name, fireworks, lamps, palettes, a carousel and a flying coin. Each test builds the
 * objects it needs in code, fills in the public fields that configure them and, where time
 * matters, steps the frame loop by hand at 0.1 s a frame. Several objects are created inactive, so
 * that their fields are set before activation. The destructor resets the frame loop, so that no
 * test inherits the scene of the one before.
 */
#include "game/common/scene/SceneHelpers.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Light.h"
#include "game/common/input/IInputService.h"
#include "game/common/scene/GameObjectDisabler.h"
#include "game/ui/widgets/Switchers.h"
#include "game/ui/widgets/TriggerScrollController.h"
#include "game/ui/widgets/UIMovableObject.h"
#include "game/ui/widgets/VisualSetter.h"
#include "game/vehicles/testdrive/Fireworks.h"

namespace game {
namespace {

struct SceneHelpersTest : testing::Test {
    ~SceneHelpersTest() override { FrameLoop::Reset(); }
    static void Frames(int count, float seconds = 0.1f) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
    }
};

TEST_F(SceneHelpersTest, OneVariantIsShown) {
    // Created inactive, because the choice is made on activation and needs the list of variants to
    // be filled by then.
    SceneObject* object = SceneObject::Create("House", nullptr, false);
    auto* activator = object->Add<RandomObjectActivator>();
    for (int i = 0; i < 3; ++i) activator->objectVariants.emplace_back(SceneObject::Create("Variant"));
    object->SetActive(true);
    int shown = 0;
    for (auto& variant : activator->objectVariants) shown += variant->IsActive() ? 1 : 0;
    EXPECT_EQ(shown, 1);
}

// A control operated by the test: SetState passes the state straight to the listeners without
// storing it, so State stays None. Pressed exists to satisfy the interface and is not raised here.
struct ActionControl : IInputActionControl {
    Event<ButtonState>& OnSetState() override { return Changed; }
    Event<>& OnPress() override { return Pressed; }
    ButtonState State() const override { return ButtonState::None; }
    void SetState(ButtonState state) override { Changed(state); }
    Event<ButtonState> Changed;
    Event<> Pressed;
};

TEST_F(SceneHelpersTest, EachPressShowsOrHides) {
    struct Input : IInputService {
        Event<const std::string&, ButtonState>& OnSetState() override { return Any; }
        IReadOnlyReactiveProperty<Vector2>& MovementInput() override { return Stick; }
        IReadOnlyReactiveProperty<Vector2>& Swipe() override { return Stick; }
        // The same control is returned for whatever action is asked for, so the test needn't know
        // which one the disabler uses.
        IInputActionControl* GetState(const InputActionId&) override { return &Control; }
        Event<const std::string&, ButtonState> Any;
        ReactiveProperty<Vector2> Stick{Vector2{0}};
        ActionControl Control;
    } input;
    auto* disabler = SceneObject::Create("Switch")->Add<GameObjectDisabler>();
    disabler->Objects.emplace_back(SceneObject::Create("Grass"));
    disabler->Construct(&input);
    input.Control.SetState(ButtonState::Press);
    EXPECT_FALSE(disabler->Objects[0]->IsActive());
    // Letting go must not count as a second press, or the grass would come back at once.
    input.Control.SetState(ButtonState::Release);
    EXPECT_FALSE(disabler->Objects[0]->IsActive());
    input.Control.SetState(ButtonState::Press);
    EXPECT_TRUE(disabler->Objects[0]->IsActive());
    // Copied now, because the list it comes from is destroyed along with the disabler.
    const Ref<SceneObject> grass = disabler->Objects[0];
    disabler->Object().DestroyNow();
    // A press after the disabler's end must not reach it: a handler still registered would hide
    // the grass again, working on a destroyed component.
    input.Control.SetState(ButtonState::Press);
    EXPECT_TRUE(grass->IsActive());
}

TEST_F(SceneHelpersTest, ClassesSharingANameDifferByNamespace) {
    EXPECT_EQ(FindType("Utility.Rotator", TypeOf<Component>()), &TypeOf<Utility::Rotator>());
    // A bare name that fits several classes is an error, so the caller never gets an arbitrary one
    // of them.
    EXPECT_THROW(FindType("Rotator", TypeOf<Component>()), InvalidOperationError);
    // The end of a qualified name counts as a match only from the start of a namespace or class
    // name, not from the middle of a word.
    EXPECT_EQ(FindType("tility.Rotator", TypeOf<Component>()), nullptr);
}

TEST_F(SceneHelpersTest, RocketsRiseOneAfterTheOther) {
    SceneObject* object = SceneObject::Create("Fireworks");
    auto* fireworks = object->Add<Fireworks>();
    std::vector<ParticleSystem*> rockets;
    for (int i = 0; i < 3; ++i) {
        SceneObject* rocket = SceneObject::Create("Rocket", nullptr, false);
        rockets.push_back(rocket->Add<ParticleSystem>());
        rockets.back()->PlaysByItself = false;
        // Looping keeps the earlier rockets playing, so the count below can only grow. Since they
        // don't play by themselves either, it shows what the fireworks have started.
        rockets.back()->Loops = true;
        rocket->SetActive(true);
        fireworks->fireworksParticles.push_back({"bang", rockets.back()});
    }
    fireworks->PlayFireworks();
    auto playing = [&] {
        return std::count_if(rockets.begin(), rockets.end(), [](auto* r) { return r->IsPlaying(); });
    };
    // The first rocket starts within the call, the next after 5 × 0.1 = 0.5 s and the third after
    // another 0.5 s.
    EXPECT_EQ(playing(), 1);
    Frames(5);
    EXPECT_EQ(playing(), 2);
    Frames(5);
    EXPECT_EQ(playing(), 3);
}

// Evening → Night: lamps go on at 0 and fade in; Night → Dawning: they fade out.
TEST_F(SceneHelpersTest, LampsFadeInAtNight) {
    auto* lamp = SceneObject::Create("Lamp")->Add<FlashLightController>();
    auto* light = SceneObject::Create("Bulb")->Add<Light>();
    lamp->flashlight.emplace_back(light);
    FlashLampSwitcher& switcher = FlashLampSwitcher::Instance();
    switcher.Prepare(TimeState::Day, TimeState::Evening);
    // The step from day to evening leaves the lamps off.
    EXPECT_FALSE(light->IsEnabled());
    switcher.Prepare(TimeState::Evening, TimeState::Night);
    EXPECT_TRUE(light->IsEnabled());
    // Switched on, but still dark: the intensity follows in SetVisual, so the light doesn't jump
    // to full strength.
    EXPECT_EQ(light->Intensity, 0);
    switcher.SetVisual(1);
    EXPECT_EQ(light->Intensity, 15);
    switcher.Prepare(TimeState::Night, TimeState::Dawning);
    switcher.SetVisual(0.5f);
    // Towards dawn the same progress counts down: 15 × (1 - 0.5) = 7.5.
    EXPECT_EQ(light->Intensity, 7.5f);
}

// Records the values it is given instead of showing them, and makes the current palette of its
// base class readable for the test.
struct Provider : VisualProvider {
    void SetVisual(float value) override { Values.push_back(value); }
    void SaveToPalette(Palette&) override {}
    const Palette* Current() const { return currentPalette; }
    std::vector<float> Values;
};

TEST_F(SceneHelpersTest, PalettesFollowEachOtherInACircle) {
    Palette palettes[3];
    auto* setter = SceneObject::Create("Visual")->Add<VisualSetter>();
    auto* provider = setter->Object().Add<Provider>();
    setter->provider = provider;
    setter->switchDuration = 0.2f;
    for (Palette& palette : palettes) setter->palettes.push_back(&palette);
    // Three steps from the first palette lead through the second and the third back to the first.
    // No frame passes in between, so each call comes while the previous switch has hardly begun.
    for (int i = 0; i < 3; ++i) setter->NextVisual();
    EXPECT_EQ(provider->Current(), &palettes[0]);
    provider->Values.clear();
    // 0.5 s, more than twice the switch duration, so the transition must have ended at exactly 1.
    Frames(5);
    ASSERT_FALSE(provider->Values.empty());
    EXPECT_EQ(provider->Values.back(), 1);
}

struct Card : IElement {
    void Click() override {}
    void Select() override { IsChosen = true; }
    void UnSelect() override { IsChosen = false; }
    void UpdateState() override {}
    void UpdateDistanceToCenter(float distance) override { Away = distance; }
    bool IsChosen = false;
    float Away = -1;
};

//   [0]  [1]  [2]      100 apart; a swipe to the left brings the last one to the middle
TEST_F(SceneHelpersTest, ACarouselSettlesOnTheNearestElement) {
    Transform& canvas = SceneObject::CreateCanvas("Canvas")->GetTransform();
    SceneObject* strip = SceneObject::Create("Strip", &canvas);
    // An inactive template: the container is to be filled with three elements made from it.
    SceneObject* card = SceneObject::Create("Card", &canvas, false);
    auto* scroll = strip->Add<TriggerScrollController>();
    scroll->aligment = AligmentType::Horizontal;
    scroll->scrollContainer = strip->GetUiTransform();
    scroll->scrollElement = card->Add<Card>();
    scroll->inertia = false;
    scroll->InitScrollContainer(std::vector<ScrollElementData>(3));
    int changes = 0;
    scroll->SetSelectedEvents().Add({scroll, [&] { ++changes; }});
    // A reference to the strip's own coordinate, so assigning to it moves the strip as a finger
    // would.
    float& place = strip->GetUiTransform()->AnchoredPosition.x;
    // To bring an element to the middle, the strip moves by 100 × (1 - index): 100, 0 and -100.
    for (auto [index, offset] : {std::pair{0, 100.0f}, {1, 0}, {2, -100}}) {
        scroll->SetIndexAndPosition(index);
        EXPECT_EQ(place, offset) << index;
    }
    // Index 2 is already selected, so this call raises no fourth change.
    scroll->SetIndexAndPosition(2);
    EXPECT_EQ(changes, 3);
    // Element 1 rests at 0 and element 2 at -100. From -30 the distances are 30 and 70, so the
    // strip has to settle on element 1.
    place = -30;
    Frames(50);
    EXPECT_EQ(scroll->SelectedElementId(), 1);
    EXPECT_NEAR(place, 0, 1);
    EXPECT_TRUE(dynamic_cast<Card*>(scroll->SelectedElement())->IsChosen);
    scroll->MoveToElement(2);
    Frames(50);
    EXPECT_NEAR(place, -100, 1);
}

TEST_F(SceneHelpersTest, ACoinFliesToItsCounter) {
    Transform& canvas = SceneObject::CreateCanvas("Canvas")->GetTransform();
    SceneObject* counter = SceneObject::Create("Counter", &canvas);
    counter->GetUiTransform()->AnchoredPosition = {300, 300};
    // One frame lets the layout place the counter before its position is read.
    Frames(1);
    auto* controller = SceneObject::Create("Flights", &canvas)->Add<UIMoveObjectToPointController>();
    SceneObject* coin = SceneObject::Create("Coin", &canvas, false);
    auto* prefab = coin->Add<UIMovableObject>();
    // Set while the prefab is inactive, so the method is in place when it is activated and copied.
    prefab->moveMethod = MoveMethod::MoveToWards;
    coin->SetActive(true);
    controller->prefab = prefab;
    controller->parentContainer = &canvas;
    controller->target = &counter->GetTransform();
    // As far from the lower left corner as the counter, but in another direction.
    Vector2 to = Vector2(counter->GetTransform().Position());
    // Swapping the coordinates keeps the length of the vector: (3, 4) and (4, 3) are both 5 long.
    // A check that compared lengths instead of positions would take the coin for arrived at once.
    Ref<UIMovableObject> flying = controller->CreateMovableObject({to.y, to.x});
    int stops = 0;
    flying->StopMove().Add({controller, [&] { ++stops; }});
    Frames(5);
    // After 0.5 s it must still be on its way.
    EXPECT_TRUE(flying);
    Frames(8);
    EXPECT_EQ(stops, 1);
    // The reference turns empty when the object is destroyed, so by 1.3 s the coin has arrived,
    // told its listeners once and been removed.
    EXPECT_FALSE(flying);
}

}  // namespace
}  // namespace game
