/*
 * Checks how JSON templates, scenes and assets become live objects: which references are copied,
 * which are shared, how a nested template is overridden and what a mistake in the text reports.
 * The suite writes one small content folder and points Content at it, and the tests then load from
 * it by bare names such as "Car". Tests that load a scene step FrameLoop by hand before they look
 * at the result.
 */
#include "engine/scene/Templates.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/JsonReader.h"
#include "engine/base/Ref.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoading.h"
#include "engine/storage/Content.h"

namespace template_test {

using namespace engine;

struct Engine : Component {
    float Power = 1;
    // Tells a template from its copies: it stays 0 on the template and becomes 1 on an object made
    // from it.
    int Created = 0;
    void OnCreated() override { ++Created; }
    DESCRIBED(Engine)
};
struct CarPaint {
    int Shine = 0;
    const CarPaint* Under = nullptr;
    DESCRIBED(CarPaint)
};
struct Car : Component {
    Engine* Motor = nullptr;          // the node of that name
    Transform* Seat = nullptr;        // set by path
    Ref<Transform> Trailer;           // may be missing
    const CarPaint* Paint = nullptr;  // an asset
    const SceneObject* Wreck = nullptr;
    std::vector<Transform*> Wheels;
    DESCRIBED(Car)
};
DESCRIBE(Engine, Power)
DESCRIBE(CarPaint, Shine, Under)
DESCRIBE(Car, Motor, Seat, Trailer, Paint, Wreck, Wheels)

/// A folder of content for one test.
struct TemplateTest : testing::Test {
    // s_folder has to be set before the first Write, which puts its files below it. The process id
    // keeps test processes that run at the same time out of each other's folder.
    static void SetUpTestSuite() {
        namespace fs = std::filesystem;
        s_former = Content::Folder();
        s_folder = fs::temp_directory_path() / ("template_test_" + std::to_string(::getpid()));
        Write("templates/Wheel.json", R"({"name": "Wheel", "position": [0, 0.3, 0]})");
        // Motor is not given and is found by the name of its node; Trailer is not given either and
        // stays null. "FL" and "Car/FR" show that a path may begin below the root or with the
        // root's own name.
        Write("templates/Car.json", R"({
            "name": "Car", "layer": "Car",
            "components": [{"$type": "Car", "Seat": "Body/Driver", "Paint": "Red", "Wreck": "Wheel", "Wheels": ["FL", "Car/FR"]}],
            "children": [
                {"name": "Body", "children": [{"name": "Driver"}, {"name": "Motor", "components": [{"$type": "Engine", "Power": 80}]}]},
                {"template": "Wheel", "name": "FL", "position": [-1, 0, 0]},
                {"template": "Wheel", "name": "FR"}]})");
        Write("paints/Red.json", R"({"$type": "CarPaint", "Shine": 3, "Under": "Grey"})");
        // Red and Grey lie under each other, so loading either one has to cope with a circle.
        Write("paints/Grey.json", R"({"$type": "CarPaint", "Under": "Red"})");
        Write("paints/Broken.json", R"({"$type": "CarPaint", "Shone": 3})");
        // A names B, which comes later in the list and is inactive, so the reference can be filled
        // in only once B exists.
        Write("scenes/Street.json", R"([
            {"template": "Car", "name": "A", "components": [{"$type": "Car", "Trailer": "B"}]},
            {"template": "Car", "name": "B", "active": false}])");
        // Body and Motor match nodes of the template by name and change them; Spoiler matches none
        // and is added.
        Write("scenes/Garage.json", R"([{"template": "Car", "name": "Racer", "children": [
            {"name": "Body", "children": [{"name": "Motor", "components": [{"$type": "Engine", "Power": 300}]}, {"name": "Spoiler"}]}]}])");
        Content::SetFolder(s_folder);
    }
    static void TearDownTestSuite() {
        Content::SetFolder(s_former);
        std::filesystem::remove_all(s_folder);
    }
    static void Write(const char* path, std::string_view text) {
        std::filesystem::path file = std::filesystem::path(s_folder) / path;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    void TearDown() override { FrameLoop::Reset(); }
    static std::string s_folder, s_former;
};
std::string TemplateTest::s_folder, TemplateTest::s_former;

TEST_F(TemplateTest, InnerReferencesPointIntoTheCopy) {
    const Car* original = Templates::Load("Car").Get<Car>();
    // A loaded template is not brought to life: OnCreated runs for copies only.
    EXPECT_EQ(original->Motor->Created, 0);
    Car* car = Templates::MakeWith(*original);
    EXPECT_NE(car->Motor, original->Motor);
    EXPECT_EQ(car->Motor->Power, 80);
    EXPECT_EQ(car->Motor->Created, 1);
    // Seat is "Body/Driver", so two steps up lead from Driver over Body to the copy's own root,
    // not to the template's.
    EXPECT_EQ(car->Seat->Parent()->Parent(), &car->GetTransform());
    EXPECT_EQ(car->Wheels.at(0)->LocalPosition(), Vector3(-1, 0, 0));
    // FL replaces the wheel's position, while FR gives none and keeps the 0.3 from Wheel.json.
    EXPECT_EQ(car->Wheels.at(1)->LocalPosition(), Vector3(0, 0.3f, 0));
    EXPECT_EQ(car->Wheels.at(1)->Parent(), &car->GetTransform());
    EXPECT_EQ(car->Trailer, nullptr);
    // Assets are shared between template and copy, so the pointers are equal, unlike those of
    // nodes inside the template.
    EXPECT_EQ(car->Paint, original->Paint);
    EXPECT_EQ(car->Paint->Under->Under, car->Paint);
    // Wreck points outside the copied tree, so it still means the one loaded Wheel template and
    // not a new object.
    EXPECT_EQ(car->Wreck, &Templates::Load("Wheel"));
    EXPECT_EQ(Assets::NameOf(car->Paint), "Red");
    EXPECT_EQ(car->Object().Layer(), 11);
}

TEST_F(TemplateTest, ATemplatesChildIsChangedNotDoubled) {
    auto loading = SceneLoading::Start("Garage", SceneMode::Single);
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0.01f);
    const SceneObject& racer = *loading->Done().Result()->Roots().at(0);
    // A second Engine here would mean that the scene's Motor was added beside the template's
    // instead of being merged with it.
    EXPECT_EQ(racer.GetAllInChildren<Engine>(true).size(), 1u);
    EXPECT_EQ(racer.Get<Car>()->Motor->Power, 300);
    EXPECT_NE(racer.GetTransform().Find("Body/Spoiler"), nullptr);
    // Driver and Motor come from the template and Spoiler from the scene, which makes 3.
    EXPECT_EQ(racer.GetTransform().Find("Body")->ChildCount(), 3);
}

TEST_F(TemplateTest, ASceneLoadsInTheBackgroundAndReplacesTheOldOne) {
    // Held by Ref and not by plain pointers, because the load destroys one of them and a Ref then
    // compares equal to null.
    Ref<SceneObject> old = SceneObject::Create("old"), kept = SceneObject::Create("kept");
    kept->KeepAcrossScenes();
    auto loading = SceneLoading::Start("Street", SceneMode::Single);
    EXPECT_EQ(loading->Progress(), 0);
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0.01f);
    // An ASSERT, since the lines below use the finished task's result.
    ASSERT_EQ(loading->Progress(), 1);
    EXPECT_EQ(old, nullptr);
    EXPECT_NE(kept, nullptr);
    auto roots = loading->Done().Result()->Roots();
    EXPECT_EQ(roots.at(0)->Get<Car>()->Trailer, &roots.at(1)->GetTransform());
    EXPECT_FALSE(roots.at(1)->IsActive());
    EXPECT_EQ(roots.at(0)->Get<Car>()->Motor->Created, 1);
    SceneLoading::Unload("Street").Forget();
    FrameLoop::Step(0.01f);
    EXPECT_EQ(SceneLoading::Find("Street"), nullptr);
    // A scene without a file does not throw from Start; its task has already failed, before any
    // frame is stepped.
    EXPECT_EQ(SceneLoading::Start("Nowhere", SceneMode::Additive)->Done().GetState(), TaskState::Failed);
}

TEST_F(TemplateTest, ABrokenAssetIsNeverUsedHalfRead) {
    // The second round matters: an asset kept from the first failed attempt would be returned then
    // instead of throwing again.
    for (int i = 0; i < 2; ++i) EXPECT_THROW(Assets::Load<CarPaint>("Broken"), JsonError) << i;
    // Red and Grey are returned; Broken is left out and does not make the whole call fail.
    EXPECT_EQ(Assets::LoadReadable<CarPaint>().size(), 2u);
}

TEST_F(TemplateTest, AMistakeNamesFileLineAndField) {
    struct Case {
        const char *Text, *Message;
    };
    for (const Case& c : {
             Case{"{\"name\": \"a\",\n\"colour\": 1}", "t.json:2: colour: an object has no member \"colour\""},
             {"{\"components\": [{\"$type\": \"Boat\"}]}",
              "t.json:1: components[0].$type: there is no component \"Boat\""},
             {"{\"components\": [{\"$type\": \"Engine\",\n\"Power\": \"much\"}]}",
              "t.json:2: components[0].Power: a number is expected"},
             {"{\"components\": [{\"$type\": \"Car\", \"Seat\": \"Roof\"}]}",
              "t.json:1: components[0].Seat: there is no Transform \"Roof\""},
             {"{\"children\": [{\"name\": \"Seat\"}], \"components\": [{\"$type\": \"Car\"}]}",
              "t.json:1: components[0].$type: Car.Motor is not set, and there is no node of that name with a Engine"},
             {"{\"layer\": \"Sky\"}", "t.json:1: layer: there is no layer \"Sky\""},
         }) {
        std::vector<bool> active;
        try {
            Templates::Read(c.Text, "t.json", active);
            // Reached only if Read accepted the faulty text.
            ADD_FAILURE() << c.Text;
        } catch (const JsonError& error) {
            EXPECT_STREQ(error.what(), c.Message);
        }
    }
    // Failed reads must not leave half-built objects behind in the active scene.
    EXPECT_TRUE(Scene::Active().Roots().empty());
}

}  // namespace template_test
