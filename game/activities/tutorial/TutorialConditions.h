#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/activities/tutorial/TutorialConfiguration.h"
#include "game/common/Ids.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"
#include "game/ui/screens/shop/ShopConfig.h"
#include "game/units/attributes/UnitAttribute.h"

// Conditions of tutorials. They are checked again each time.

namespace game {

class IActiveSkill;

struct AndCondition final : ITutorialCondition {  // true if there are no conditions
    bool Check(IObjectResolver& resolver) override;
    std::vector<std::shared_ptr<ITutorialCondition>> Conditions;
    DESCRIBED(AndCondition)
};
struct OrCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    std::vector<std::shared_ptr<ITutorialCondition>> Conditions;
    DESCRIBED(OrCondition)
};

/// A condition for one of the player's skills. It is false if he doesn't have the skill.
struct ActiveSkillCondition : ITutorialCondition {
    bool Check(IObjectResolver& resolver) final;
    virtual bool Check(const IActiveSkill& skill) const = 0;
    std::string SkillTypeName;
    DESCRIBED(ActiveSkillCondition)
};
struct IsActiveSkillRunning final : ActiveSkillCondition {
    using ActiveSkillCondition::Check;
    bool Check(const IActiveSkill& skill) const override;
    DESCRIBED(IsActiveSkillRunning)
};
struct IsActiveSkillUsed final : ActiveSkillCondition {
    using ActiveSkillCondition::Check;
    bool Check(const IActiveSkill& skill) const override;
    DESCRIBED(IsActiveSkillUsed)
};

struct CampaignLevelGreaterCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    int Level = 0;
    DESCRIBED(CampaignLevelGreaterCondition)
};
struct CanGadgetEquipCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    game::GadgetId GadgetId;
    DESCRIBED(CanGadgetEquipCondition)
};
struct CanLevelUpCharacter final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    CharacterId Character;
    DESCRIBED(CanLevelUpCharacter)
};
struct CanLevelUpSkillCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    game::SkillId SkillId;
    DESCRIBED(CanLevelUpSkillCondition)
};
struct CharacterLevelCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    CharacterId Character;
    int Level = 0;
    DESCRIBED(CharacterLevelCondition)
};
struct CharacterSkinSelectedCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    CharacterSkinId SkinId;
    DESCRIBED(CharacterSkinSelectedCondition)
};
struct CharacterSquadSelectedCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    std::vector<CharacterId> Characters;
    DESCRIBED(CharacterSquadSelectedCondition)
};
struct CharactersObtainedCountCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    int Count = 0;
    DESCRIBED(CharactersObtainedCountCondition)
};
struct CheckButtonState final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    game::ButtonState ButtonState = game::ButtonState::None;  // exactly this state
    InputActionId InputName;
    DESCRIBED(CheckButtonState)
};
struct GameObjectActiveCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    TutorialTargetObjectTag TargetObjectTag = TutorialTargetObjectTag::None;
    bool IsActive = false;
    DESCRIBED(GameObjectActiveCondition)
};
struct HasNonDefaultSkinCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    DESCRIBED(HasNonDefaultSkinCondition)
};
struct HasSkillCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    game::SkillId SkillId;
    DESCRIBED(HasSkillCondition)
};
struct IsGadgetEquippedCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    game::GadgetId GadgetId;
    DESCRIBED(IsGadgetEquippedCondition)
};
struct IsTutorialActiveCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    DESCRIBED(IsTutorialActiveCondition)
};
struct MissionChainCompleteCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    MissionChainId MissionChain;
    int MissionsCompleted = 0;  // at least
    DESCRIBED(MissionChainCompleteCondition)
};
/// This condition and the next one are false while there is no player.
struct PlayerHasAnyAttributeCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    std::vector<UnitAttribute> Attributes;
    DESCRIBED(PlayerHasAnyAttributeCondition)
};
struct PlayerHasNotAnyAttributeCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    std::vector<UnitAttribute> Attributes;
    DESCRIBED(PlayerHasNotAnyAttributeCondition)
};
struct ShopTabTypeCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    ShopTabType TabType = ShopTabType::Offers;
    ShopTabState TabState = ShopTabState::None;
    DESCRIBED(ShopTabTypeCondition)
};
struct TutorialEventExistCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    TutorialEventId TutorialEvent;
    DESCRIBED(TutorialEventExistCondition)
};
/// Whether the hero is using one of his skills, at any level.
struct UsesSkillCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    std::string Key;  // the start of the skills' keys
    DESCRIBED(UsesSkillCondition)
};
struct WaitFromStepActivationCondition final : ITutorialCondition {
    bool Check(IObjectResolver& resolver) override;
    float Seconds = 0;  // of real time
    DESCRIBED(WaitFromStepActivationCondition)
};

}  // namespace game
