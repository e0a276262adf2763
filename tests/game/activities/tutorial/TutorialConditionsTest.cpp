#include "game/activities/tutorial/TutorialConditions.h"

#include <vector>

#include "engine/base/JsonReader.h"
#include "engine/base/TypeName.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct TutorialConditionsTest : WholeGameTest {
    /// The classes of the conditions that are met now.
    static std::vector<std::string> Holding(const char* conditions) {
        AndCondition list;
        ReadJson(conditions, "conditions.json", list);
        std::vector<std::string> holding;
        for (const auto& condition : list.Conditions) {
            const ITutorialCondition& known = *condition;
            if (condition->Check(Query::Game())) holding.push_back(ShortNameOf(typeid(known)));
        }
        return holding;
    }
};

TEST_F(TutorialConditionsTest, OfANewPlayer) {
    EXPECT_EQ(
        Holding(R"({"Conditions": [
        {"$type": "CanLevelUpCharacter", "Character": "Player"},
        {"$type": "CharacterLevelCondition", "Character": "Player", "Level": 1},
        {"$type": "CharacterSkinSelectedCondition", "SkinId": "male_default"},
        {"$type": "CharacterSquadSelectedCondition", "Characters": ["Vera", "Player"]},
        {"$type": "HasSkillCondition", "SkillId": "player_combo"}]})"),
        (std::vector<std::string>{"CanLevelUpCharacter", "CharacterLevelCondition", "CharacterSkinSelectedCondition",
                                  "CharacterSquadSelectedCondition", "HasSkillCondition"}));
    EXPECT_EQ(Holding(R"({"Conditions": [
        {"$type": "CampaignLevelGreaterCondition", "Level": 5},
        {"$type": "CanGadgetEquipCondition", "GadgetId": "recon_drone"},
        {"$type": "CanLevelUpCharacter", "Character": "Vera"},
        {"$type": "CanLevelUpSkillCondition", "SkillId": "player_combo"},
        {"$type": "CharacterLevelCondition", "Character": "Vera", "Level": 2},
        {"$type": "CharacterSquadSelectedCondition", "Characters": ["Vera"]},
        {"$type": "HasNonDefaultSkinCondition"},
        {"$type": "IsActiveSkillRunning", "SkillTypeName": "ComboAttack"},
        {"$type": "IsActiveSkillUsed", "SkillTypeName": "ComboAttack"},
        {"$type": "IsGadgetEquippedCondition", "GadgetId": "recon_drone"},
        {"$type": "IsTutorialActiveCondition"}]})"),
              std::vector<std::string>{});
}

}  // namespace
}  // namespace game
