#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/money/IPaymentService.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/conditions/IUnitConditionResolver.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/interactions/IInteractionTrigger.h"

namespace game {

// ---- how an interaction starts

/// Authored settings for how the player starts it; each method has its own class.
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
    std::string adPlacement;  // for prices paid by watching an ad

    DESCRIBED(PaymentInteractionTriggerMethodConfig)
};

/// Lets the player start it near an NPC that is ready.
struct UnitInteractionTriggerConfig : IInteractionTriggerConfig {
    float detectUnitRadius = 0;  // m
    std::shared_ptr<IUnitConditionResolverConfig> unitConditionsToInteractConfig;
    std::shared_ptr<IInteractionTriggerMethodConfig> interactionMethodConfig;

    DESCRIBED(UnitInteractionTriggerConfig)
};

// ---- what happens next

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
    bool skipDuration = false;  // continues while it is still playing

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
