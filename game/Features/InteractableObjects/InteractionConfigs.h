#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"
#include "game/Features/InteractableObjects/IInteractionAction.h"
#include "game/Features/InteractableObjects/IInteractionTrigger.h"
#include "game/GameServices/Conditions/IUnitConditionResolver.h"
#include "game/Services/IPaymentService.h"
#include "game/Units/CoreUnit/Animator/AnimatorTriggerInfo.h"
#include "game/Velmora/Common/Metagame/Core/IPrice.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

// ---- how one begins

/// Authored: what the player does for it; one class for each way.
class IInteractionTriggerMethodConfig {
public:
    virtual ~IInteractionTriggerMethodConfig() = default;
    virtual std::string Name() const = 0;
};
struct PaymentInteractionTriggerMethodConfig : IInteractionTriggerMethodConfig {
    std::string Name() const override { return "Payment method"; }
    PaymentMetaData GetPaymentMetadata() const { return {adPlacement, {"BuyProstitute", ""}}; }

    std::shared_ptr<IPrice> price;
    LocalizationId labelId;   // of the button
    std::string adPlacement;  // where a price in ads is paid

    DESCRIBED(PaymentInteractionTriggerMethodConfig)
};

/// The player can start it near an NPC that is ready for it.
struct UnitInteractionTriggerConfig : IInteractionTriggerConfig {
    float detectUnitRadius = 0;  // m
    std::shared_ptr<IUnitConditionResolverConfig> unitConditionsToInteractConfig;
    std::shared_ptr<IInteractionTriggerMethodConfig> interactionMethodConfig;

    DESCRIBED(UnitInteractionTriggerConfig)
};

// ---- what happens then

struct AbstractInteractionActionConfig : IInteractionActionConfig {
    virtual std::string Name() const = 0;
};
struct DelayActionConfig : AbstractInteractionActionConfig {
    std::string Name() const override { return "Delay"; }

    int DelayMs = 0;

    DESCRIBED(DelayActionConfig)
};
struct PlayAnimationActionConfig : AbstractInteractionActionConfig {
    std::string Name() const override { return "Play Animation"; }

    AnimatorTriggerInfo animation;
    bool skipDuration = false;  // goes on while it still plays

    DESCRIBED(PlayAnimationActionConfig)
};
struct SetActiveFadeScreenActionConfig : AbstractInteractionActionConfig {
    std::string Name() const override { return std::string(show ? "Show" : "Hide") + " Fade screen"; }

    bool show = false;
    float duration = 0;  // s

    DESCRIBED(SetActiveFadeScreenActionConfig)
};
struct SetInfluencerAsLeaderActionConfig : AbstractInteractionActionConfig {
    std::string Name() const override { return "Set player as leader"; }

    DESCRIBED(SetInfluencerAsLeaderActionConfig)
};

}  // namespace game
