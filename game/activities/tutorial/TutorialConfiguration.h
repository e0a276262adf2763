#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/ui/popups/tutorial/TutorialArrowPosition.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class ITutorialCondition {
public:
    virtual ~ITutorialCondition() = default;
    virtual bool Check(IObjectResolver& resolver) = 0;
};
class ITutorialAction {
public:
    virtual ~ITutorialAction() = default;
    virtual void Execute(IObjectResolver& resolver) = 0;
};

enum class TutorialTargetObjectTag { None, ShopButton, ShopScreen, ShopTab, BuyAmmoButton };
DESCRIBE_ENUM(TutorialTargetObjectTag, None, ShopButton, ShopScreen, ShopTab, BuyAmmoButton)

struct MetaTutorialStep {
    std::vector<std::shared_ptr<ITutorialCondition>> ActivationConditions;
    std::vector<std::shared_ptr<ITutorialAction>> ActivateActions;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    TutorialTargetObjectTag HighlightObject = TutorialTargetObjectTag::None;  // the object that it points at
    TutorialArrowPosition ArrowPosition = TutorialArrowPosition::Top;
    std::string StringParameter;  // for ShopTab: the name of the ShopTabType
    bool IsPointActive = false;   // also shows where to tap

    DESCRIBED(MetaTutorialStep)
};
struct MetaTutorialSequence {
    std::string Name;  // its completion is saved under this name
    std::vector<std::shared_ptr<ITutorialCondition>> ActivationConditions;
    std::vector<std::shared_ptr<ITutorialAction>> ActivateActions;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    std::vector<MetaTutorialStep> Steps;

    DESCRIBED(MetaTutorialSequence)
};
struct MetaTutorialConfiguration {
    std::vector<MetaTutorialSequence> TutorialSequences;  // the first one whose conditions are met is shown

    DESCRIBED(MetaTutorialConfiguration)
};

struct SkillTutorialStep {
    std::string Name;
    std::vector<std::shared_ptr<ITutorialCondition>> ActivationConditions;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    std::vector<std::shared_ptr<ITutorialAction>> ActivateActions;
    std::vector<std::shared_ptr<ITutorialAction>> CompleteActions;
    /// s after which a step that the player ignores is postponed; 0: it waits without limit. A tutorial with only this
    /// step isn't shown if the player has already done it.
    float Patience = 0;
    std::vector<std::shared_ptr<ITutorialAction>> GiveUpActions;

    DESCRIBED(SkillTutorialStep)
};
struct SkillTutorialSequence {
    std::string Name;
    std::vector<SkillTutorialStep> Steps;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    std::vector<std::shared_ptr<ITutorialAction>> FailActions;
    std::vector<std::shared_ptr<ITutorialAction>> CompleteActions;

    DESCRIBED(SkillTutorialSequence)
};
struct SkillTutorialConfiguration {
    std::vector<SkillTutorialSequence> TutorialSequences;

    DESCRIBED(SkillTutorialConfiguration)
};

struct TutorialConfiguration {
    MetaTutorialConfiguration Meta;
    SkillTutorialConfiguration Skills;

    DESCRIBED(TutorialConfiguration)
};

}  // namespace game
