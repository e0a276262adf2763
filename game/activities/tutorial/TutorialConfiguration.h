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
    TutorialTargetObjectTag HighlightObject = TutorialTargetObjectTag::None;  // at which it points
    TutorialArrowPosition ArrowPosition = TutorialArrowPosition::Top;
    std::string StringParameter;  // for ShopTab: the name of the ShopTabType
    bool IsPointActive = false;   // shows where to tap, too

    DESCRIBED(MetaTutorialStep)
};
struct MetaTutorialSequence {
    std::string Name;  // under which its completion is saved
    std::vector<std::shared_ptr<ITutorialCondition>> ActivationConditions;
    std::vector<std::shared_ptr<ITutorialAction>> ActivateActions;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    std::vector<MetaTutorialStep> Steps;

    DESCRIBED(MetaTutorialSequence)
};
struct MetaTutorialConfiguration {
    std::vector<MetaTutorialSequence> TutorialSequences;  // the first that fits is shown

    DESCRIBED(MetaTutorialConfiguration)
};

struct SkillTutorialStep {
    std::string Name;
    std::vector<std::shared_ptr<ITutorialCondition>> ActivationConditions;
    std::vector<std::shared_ptr<ITutorialCondition>> CompletionConditions;
    std::vector<std::shared_ptr<ITutorialAction>> ActivateActions;
    std::vector<std::shared_ptr<ITutorialAction>> CompleteActions;
    /// s. A step that isn't followed by then makes room, and comes back later; 0: it waits for ever. One that stands
    /// alone isn't shown to a player who has done it already.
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
