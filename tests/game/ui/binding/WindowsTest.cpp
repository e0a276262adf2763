/*
 * Checks how screen and popup models get their windows, with the real factories, providers and
 * navigator working on small layouts. The fixture writes the layouts to a temporary folder, points
 * Content at it and builds a container from configs it owns itself. A test resolves the provider
 * or navigator, changes a model or executes its Show command, and reads the effect off the
 * children of Root, where the windows are made. The content folder and the theme are global, so
 * TearDown has to put the former ones back.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/container/ContainerBuilder.h"
#include "engine/loop/FrameLoop.h"
#include "engine/storage/Content.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"
#include "game/ui/binding/UINavigator.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewModelExceptions.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/binding/WindowProviders.h"

namespace windows_test {

using namespace game;

struct RewardModel : ComponentViewModelBase {
    explicit RewardModel(std::string name) : Name(std::move(name)) {}
    ReactiveProperty<std::string> Name;
};
struct ShopModel : ScreenViewModelBase {
    ReactiveProperty<std::string> Title{"Shop"};
    ReactiveCollection<std::shared_ptr<RewardModel>> Rewards;
};
struct FirstPopupModel : PopupViewModelBase {};
struct SecondPopupModel : PopupViewModelBase {};
struct NowhereModel : ScreenViewModelBase {};

struct TestRewardView : ComponentViewBase<RewardModel> {
    Text* nameLabel = nullptr;
    void Bindings(Binder& bind, RewardModel& model) override {
        // The cast selects the overload of SetText that takes a std::string, matching the type of
        // the bound property.
        bind(model.Name, {nameLabel, static_cast<void (Text::*)(std::string)>(&Text::SetText)});
    }
    DESCRIBED(TestRewardView)
};
struct TestShopView : ScreenViewBase<ShopModel> {
    Text* titleLabel = nullptr;
    Transform* rewards = nullptr;
    void Bindings(Binder& bind, ShopModel& model) override {
        bind(model.Title, {titleLabel, static_cast<void (Text::*)(std::string)>(&Text::SetText)});
        // The collection is bound to a parent transform rather than a setter: views for its items
        // appear as children of rewards.
        bind(model.Rewards, rewards, true);
    }
    DESCRIBED(TestShopView)
};
// The popups here are merely shown, hidden and ordered, so there is nothing to bind.
template <class T> struct PlainPopupView : PopupViewBase<T> {
    void Bindings(Binder&, T&) override {}
};
struct TestFirstView : PlainPopupView<FirstPopupModel> {
    DESCRIBED(TestFirstView)
};
struct TestSecondView : PlainPopupView<SecondPopupModel> {
    DESCRIBED(TestSecondView)
};
// The names listed here equal the node names in the layouts that SetUp writes; the tests read
// labels through these fields, so rename both together.
DESCRIBE(TestRewardView, nameLabel)
DESCRIBE(TestShopView, titleLabel, rewards)
DESCRIBE(TestFirstView)
DESCRIBE(TestSecondView)
const ViewRegistration<TestRewardView> s_reward{"TestRewardView"};
// The registered name is the one that the configs list and that the layout file carries, so all
// three must agree.
const ViewRegistration<TestShopView> s_shop{"TestShopView"};
const ViewRegistration<TestFirstView> s_first{"TestFirstView"};
const ViewRegistration<TestSecondView> s_second{"TestSecondView"};

struct WindowsTest : testing::Test, Lifetime {
    // Read while the fixture is constructed, before SetUp changes the folder, so that TearDown can
    // restore it.
    std::string Former = Content::Folder();
    // The process id keeps test processes that run at the same time from writing to and deleting
    // one another's files.
    std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("windows_test_" + std::to_string(getpid()));
    ScreensConfig Screens{{"TestShopView"}};
    // The order of this list matters: the test of the popup order expects TestFirstView to lie
    // before TestSecondView.
    PopupsConfig Popups{{"TestFirstView", "TestSecondView"}};
    ComponentsConfig Components{{"TestRewardView"}};
    // The container is given a pointer to these rules, so a test can still add to them after the
    // container is built.
    NavigatorConfig Rules;
    std::unique_ptr<IObjectResolver> Game;
    SceneObject* Root = SceneObject::CreateCanvas("Root");

    void SetUp() override {
        std::filesystem::create_directories(Folder / "ui");
        auto write = [this](const char* name, const char* text) {
            std::ofstream(Folder / "ui" / (std::string(name) + ".json")) << text;
        };
        write("TestShopView", R"(["group TestShopView", ["text titleLabel"], ["column rewards"]])");
        write("TestRewardView", R"(["row TestRewardView", ["text nameLabel"]])");
        write("TestFirstView", R"(["group TestFirstView"])");
        write("TestSecondView", R"(["group TestSecondView"])");
        // The layouts are written before the switch, and the theme is reloaded after it because
        // the folder it comes from has changed.
        Content::SetFolder(Folder.string());
        Windows::ReloadTheme();
        ContainerBuilder builder;
        for (auto* config : {&Screens}) builder.RegisterInstance(config).AsSelf();
        builder.RegisterInstance(&Popups).AsSelf();
        builder.RegisterInstance(&Components).AsSelf();
        builder.RegisterInstance(&Rules).AsSelf();
        builder.Register<WindowModelsFactory>().AsInterfaces();
        builder.Register<ComponentViewFactory>().AsInterfaces();
        builder.Register<ScreenViewFactory>().AsInterfaces().With(WindowParent{&Root->GetTransform()});
        builder.Register<PopupViewFactory>().AsInterfaces().With(WindowParent{&Root->GetTransform()});
        builder.Register<ScreenProvider>().AsInterfaces();
        builder.Register<PopupProvider>().AsInterfaces();
        builder.Register<WindowProvider>().AsInterfaces();
        builder.Register<UINavigator>().AsInterfaces();
        Game = builder.Build();
    }
    void TearDown() override {
        FrameLoop::Reset();
        Game.reset();
        // Content leaves the temporary folder before that folder is deleted, and the theme is
        // loaded again from the former one.
        Content::SetFolder(Former);
        Windows::ReloadTheme();
        std::filesystem::remove_all(Folder);
    }
    /// Replaces the mediators: a model that is asked to show itself does so.
    template <class T> T& Answer(T& model) {
        // The completion action is passed on to Show, so it travels from whoever asked to the
        // window itself. The listener holds the model by reference, so the model must live as long
        // as the subscription can fire.
        model.TryShow().AddListener({&model, [&model](CompleteAction then) { model.Show().Execute(then); }});
        return model;
    }
    // Windows are direct children of Root, so the index is also their order among their siblings.
    SceneObject& Child(int index) { return Root->GetTransform().Child(index)->Object(); }
};

// Asking twice gives the same model and one window, which stays inactive until Show is executed.
TEST_F(WindowsTest, AModelHasOneWindowThatFollowsIt) {
    auto* provider = Game->Resolve<IWindowProvider>();
    auto* shop = provider->GetScreen<ShopModel>();
    EXPECT_EQ(provider->GetScreen<ShopModel>(), shop);
    ASSERT_EQ(Root->GetTransform().ChildCount(), 1);
    EXPECT_FALSE(Child(0).IsActive());
    int told = 0;
    CompleteAction tell{this, [&] { ++told; }};
    shop->Show().Execute(tell);
    shop->Show().Execute(tell);
    EXPECT_TRUE(Child(0).IsActive());
    // Two Show calls lead to one callback: showing a window that is already shown doesn't tell
    // again.
    EXPECT_EQ(told, 1);
    shop->Title.SetValue("Closed");
    EXPECT_EQ(Child(0).Get<TestShopView>()->titleLabel->Value, "Closed");
    // No view is registered for NowhereModel, so asking for it must throw instead of returning a
    // model without a window.
    EXPECT_THROW(provider->GetScreen<NowhereModel>(), ViewModelException);
}

TEST_F(WindowsTest, AListHasAViewForEachItemAndReusesThem) {
    auto* shop = Game->Resolve<IWindowProvider>()->GetScreen<ShopModel>();
    Transform& list = *Child(0).Get<TestShopView>()->rewards;
    auto cash = MakeShared<RewardModel>("cash"), star = MakeShared<RewardModel>("star");
    shop->Rewards.Add(cash);
    shop->Rewards.Add(star);
    ASSERT_EQ(list.ChildCount(), 2);
    Transform* first = list.Child(0);
    EXPECT_EQ(first->Object().Get<TestRewardView>()->nameLabel->Value, "cash");
    shop->Rewards.Remove(cash);
    ASSERT_EQ(list.ChildCount(), 1);
    shop->Rewards.Add(MakeShared<RewardModel>("gem"));
    // The views go from [cash, star] to [star] to [star, gem]. The view that showed cash is taken
    // again for gem and moves behind star, hence the same transform, now at index 1.
    EXPECT_EQ(list.Child(1), first);
    EXPECT_EQ(first->Object().Get<TestRewardView>()->nameLabel->Value, "gem");
    // The reused view must have let go of its old model; with the first binding still in place the
    // label would change to "old".
    cash->Name.SetValue("old");
    EXPECT_EQ(first->Object().Get<TestRewardView>()->nameLabel->Value, "gem");
}

TEST_F(WindowsTest, AnOpenWindowIsRebuiltOnItsModel) {
    auto* shop = Game->Resolve<IWindowProvider>()->GetScreen<ShopModel>();
    shop->Show().Execute(nullptr);
    // The item is added before the reload, so the new view has to build its list from what the
    // model already holds.
    shop->Rewards.Add(MakeShared<RewardModel>("cash"));
    // The nodes change places and the label gets a size, so the checks below can tell the new
    // layout from the old. The temporary stream closes at the end of the statement, which puts the
    // text on disk before Reload reads it.
    std::ofstream(Folder / "ui/TestShopView.json")
        << R"(["group TestShopView", ["column rewards"], ["text titleLabel", {"size": 99}]])";
    Windows::Reload();
    ASSERT_EQ(Root->GetTransform().ChildCount(), 1);
    // Fetched after the reload, because the view from before it has been replaced.
    auto* view = Child(0).Get<TestShopView>();
    shop->Title.SetValue("New");
    EXPECT_EQ(view->titleLabel->Value, "New");
    EXPECT_EQ(view->titleLabel->Size, 99);
    EXPECT_EQ(view->rewards->ChildCount(), 1);
    // A lone bracket can't be parsed; the same view pointer afterwards shows that the window
    // wasn't rebuilt.
    std::ofstream(Folder / "ui/TestShopView.json") << "[";
    Windows::Reload();
    EXPECT_EQ(Child(0).Get<TestShopView>(), view) << "a file with a mistake changes nothing";
}

TEST_F(WindowsTest, PopupsAreInTheAuthoredOrder) {
    auto* provider = Game->Resolve<IWindowProvider>();
    // Requested in the reverse of the configured order, so an order by creation would fail here.
    provider->GetPopup<SecondPopupModel>();
    provider->GetPopup<FirstPopupModel>();
    EXPECT_EQ(Child(0).Name(), "TestFirstView");
    EXPECT_EQ(Child(1).Name(), "TestSecondView");
}

// shop -> first popup (hides the second) -> back -> back: nothing more
TEST_F(WindowsTest, TheNavigatorHidesTheOldWindowAndKnowsTheWayBack) {
    auto* provider = Game->Resolve<IWindowProvider>();
    auto* navigator = Game->Resolve<IUINavigator>();
    auto& shop = Answer(*provider->GetScreen<ShopModel>());
    auto& first = Answer(*provider->GetPopup<FirstPopupModel>());
    auto& second = Answer(*provider->GetPopup<SecondPopupModel>());
    // The rule belongs to the step from the shop to the first popup: taking that step also hides
    // the second popup.
    Rules.TransitionActions.push_back(
        {{typeid(ShopModel), typeid(FirstPopupModel)},
         {std::make_shared<PopupTransitionAction<SecondPopupModel>>(WindowActionType::Hide)}});
    // Shown directly and not through the navigator, so it isn't part of the way back and it takes
    // the rule to hide it.
    second.Show().Execute(nullptr);
    navigator->Show(&shop);
    navigator->Show(&first);
    auto isOn = [&](const char* name) { return Root->GetTransform().Find(name)->Object().IsActive(); };
    EXPECT_TRUE(isOn("TestFirstView"));
    EXPECT_FALSE(isOn("TestShopView"));
    EXPECT_FALSE(isOn("TestSecondView"));
    navigator->Back();
    EXPECT_TRUE(isOn("TestShopView"));
    EXPECT_FALSE(isOn("TestFirstView"));
    // The shop was the first window on the way, so there is nothing to return to and it must stay
    // open.
    navigator->Back();
    EXPECT_TRUE(isOn("TestShopView"));
    // an anchor clears the way back
    Rules.AnchorViews.push_back(typeid(FirstPopupModel));
    navigator->Show(&first);
    navigator->Back();
    EXPECT_TRUE(isOn("TestFirstView"));
}

}  // namespace windows_test
