#include "game/performance/PerformanceDependants.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/LodGroup.h"
#include "engine/render/ShapeRenderer.h"
#include "game/units/UnitLayerUtility.h"
#include "tests/game/common/PoolTest.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

struct PerformanceDependantsTest : MetagameTest {
    PerformanceDependantsTest() : MetagameTest(R"({"GameFeatures": {"IsLod0RemovedForLowQuality": true}})") {}
    ~PerformanceDependantsTest() override { FrameLoop::Reset(); }
    struct AnyLevel : OneLevel {
        QualityLevel CurrentQualityLevel() const override { return Level; }
        void Set(QualityLevel level) {
            Level = level;
            Settings.EngineQualityLevel = static_cast<int>(level);
            Updated(Settings);
        }
        QualityLevel Level = QualityLevel::High;
    } Quality;
};

TEST_F(PerformanceDependantsTest, TheFinestOfThreeLevelsGoesForGood) {
    Quality.Set(QualityLevel::High);
    for (const std::size_t count : {2u, 3u}) {
        SceneObject* object = SceneObject::Create("Car");
        auto* group = object->Add<LodGroup>();
        std::vector<LodGroup::Level> levels(count);
        for (LodGroup::Level& level : levels) {
            level.Renderers.emplace_back(SceneObject::Create("Look", &object->GetTransform())->Add<ShapeRenderer>());
        }
        group->SetLevels(levels);
        PerformanceDependantLod::Prepare(*object, &Quality, &Get<IGameFeaturesConfiguration>());
        EXPECT_EQ(group->Levels().size(), count);
        Quality.Set(QualityLevel::Low);
        Quality.Set(QualityLevel::High);
        EXPECT_EQ(group->Levels().size(), 2u);
        EXPECT_EQ(levels[0].Renderers[0]->IsEnabled(), count == 2);
    }
}

TEST_F(PerformanceDependantsTest, ASoundInSpaceIsOnWhileThePlayerIsNear) {
    SceneObject* player = SceneObject::Create("Player", nullptr, false);
    player->SetLayer(UnitLayerUtility::UnitLayer);
    player->SetTag("Player");
    player->Add<RigidBody>()->SetKinematic(true);
    player->Add<BoxCollider>();
    player->GetTransform().SetPosition({50, 0, 0});
    player->SetActive(true);
    const auto stand = [player](float x) {
        player->GetTransform().SetPosition({x, 0, 0});
        for (int i = 0; i < 5; ++i) FrameLoop::Step(0.02f);
    };
    for (const bool isInSpace : {false, true}) {
        SceneObject* object = SceneObject::Create("Fountain", nullptr, false);
        auto* sound = object->Add<AudioSource>();
        sound->SpatialBlend = isInSpace ? 1 : 0;
        auto* area = object->Add<BoxCollider>();
        area->SetTrigger(true);
        area->SetSize({10, 10, 10});
        auto* dependant = object->Add<PerformanceDependantAudioSource>();
        object->SetActive(true);
        dependant->Construct(&Quality);
        dependant->SetMinimalQualityLevel(QualityLevel::Medium);
        EXPECT_EQ(sound->IsEnabled(), !isInSpace);
        stand(0);
        EXPECT_TRUE(sound->IsEnabled());
        stand(50);
        EXPECT_FALSE(sound->IsEnabled());
        Quality.Set(QualityLevel::Low);
        stand(0);
        EXPECT_FALSE(sound->IsEnabled()) << "the picture is too plain for it";
        stand(50);
        Quality.Set(QualityLevel::High);
        object->Destroy();
    }
}

}  // namespace
}  // namespace game
