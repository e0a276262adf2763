#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/cheats/tools/ExcludeVolumeGenerator.h"
#include "game/cheats/tools/SceneRenderingPerformance.h"
#include "game/common/RuntimeUtility.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/services/ServiceData.h"
#include "game/services/statistics/AnalyticUtility.h"
#include "game/units/ragdoll/RigidbodyCopier.h"

namespace {

using namespace game;

struct ToolsTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
};

TEST_F(ToolsTest, ASurveyKnowsItsGridAndItsSlowestView) {
    std::string data;
    for (int place = 0; place < 2; ++place) {
        for (int look = 0; look < 8; ++look) {
            data += "(" + std::to_string(place * 25) + ", 1, 0),(0, 0, 1)," + std::to_string(look * 100) + ",7,3,2\n";
        }
    }
    using Survey = SceneRenderingPerformanceVisualizer;
    Survey survey;
    survey.Visualize(data);
    EXPECT_EQ(survey.CellsCount(), 2);
    EXPECT_EQ(survey.CellSize(), 25);
    EXPECT_EQ(survey.MaxValue(Survey::ViewType::Triangles), 700);
    EXPECT_EQ(Survey::GetDirectionIndex(100), 2);
    EXPECT_THROW(survey.Visualize("(0, 1, 0),(0, 0, 1),5,7,3\n"), ArgumentError);
}

TEST_F(ToolsTest, VolumesFillABuildingAndCanBeRemoved) {
    SceneObject* building = SceneObject::Create("Building");
    auto* generator = building->Add<ExcludeVolumeGenerator>();
    SceneObject* wall = SceneObject::Create("FrontWall", &building->GetTransform());
    ShapeModel model;
    model.Shapes.emplace_back().Size = {4, 6, 2};
    wall->Add<ShapeRenderer>()->SetModel(&model);
    generator->rowsForVolumes = 2;
    generator->depthForVolumes = 3;
    generator->VolumesGenerationInCurrentBuilding();
    const auto volumes = building->GetAllInChildren<ExcludeVolume>();
    ASSERT_EQ(volumes.size(), 6u);
    EXPECT_NEAR(volumes[0]->volumeSize.x, 2, 0.01);
    EXPECT_NEAR(volumes[0]->GetTransform().Position().y, -2, 0.01);
    generator->RemoveVolumes();
    EXPECT_TRUE(building->GetAllInChildren<ExcludeVolume>().empty());
}

TEST_F(ToolsTest, ASkeletonGetsTheBodiesOfAnother) {
    SceneObject* from = SceneObject::Create("From");
    SceneObject* bone = SceneObject::Create("Bone", &from->GetTransform());
    bone->SetLayer(8);
    bone->Add<BoxCollider>()->SetSize({1, 2, 3});
    SceneObject* to = SceneObject::Create("To");
    SceneObject* limb = SceneObject::Create("Bone", &to->GetTransform());
    auto* copier = to->Add<RigidbodyCopier>();
    copier->SetRoots(&to->GetTransform(), &from->GetTransform());
    copier->Copy();
    ASSERT_NE(limb->Get<BoxCollider>(), nullptr);
    EXPECT_EQ(limb->Get<BoxCollider>()->Size().z, 3);
    EXPECT_EQ(limb->Layer(), 8);
}

TEST_F(ToolsTest, AnAssetIsAddedOnceAndFoundAfterTheNextIndex) {
    AssetDatabase assets;
    const SceneObject* chair = SceneObject::Create("Chair");
    EXPECT_TRUE(assets.TryAdd("chair", *chair));
    EXPECT_FALSE(assets.TryAdd("seat", *chair));
    EXPECT_ANY_THROW(assets.GetGameObject(GameObjectAssetId("chair")));
    assets.Initialize();
    EXPECT_EQ(&assets.GetGameObject(GameObjectAssetId("chair")), chair);
    assets.RemoveGameObject(GameObjectAssetId("chair"));
    EXPECT_TRUE(assets.GetAllGameObjects().empty());
}

TEST_F(ToolsTest, RewardsAndLinksAreTexts) {
    EXPECT_EQ(AnalyticUtility::GetRewardString(ResourceContent(std::make_shared<Cash>(50))), "Cash 50");
    EXPECT_EQ(AnalyticUtility::GetRewardString(CharacterSkinContent(CharacterSkinId("biker"))), "Skin biker");
    EXPECT_EQ(AnalyticUtility::GetRewardString(HealContent(5)), "");
    ServiceData links;
    links.ParseData(R"({"termsUrl": "terms", "other": 1})");
    EXPECT_EQ(links.termsUrl, "terms");
    ReflectionUtility::SetInstanceField<std::string>(links, "privacyUrl", "privacy");
    EXPECT_EQ(links.privacyUrl, "privacy");
    int numbers[] = {1, 2};
    EXPECT_EQ(NativeArrayUtility::ElementAt<int>(numbers, 1), 2);
    EXPECT_THROW(NativeArrayUtility::CheckIndexInRange(-1, 2), IndexOutOfRangeError);
}

}  // namespace
