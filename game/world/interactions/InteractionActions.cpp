/*
 * Turns authored action configs into runnable steps: wait, play an animation, fade the screen, or
 * make the influencer an NPC's leader. The factory matches a config's runtime type and binds the
 * action to the config and, where needed, to the target's unit. Callers then await InvokeAsync, so
 * an action that waits holds up whatever is awaited after it.
 */
#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/SkinId.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/world/interactions/InteractionConfigs.h"
#include "game/world/interactions/UnitInteractionController.h"

namespace game {

DESCRIBE(DelayActionConfig, DelayMs)
DESCRIBE(PlayAnimationActionConfig, animation, skipDuration)
DESCRIBE(SetActiveFadeScreenActionConfig, show, duration)
DESCRIBE(SetInfluencerAsLeaderActionConfig)

namespace {

class DelayAction final : public Lifetime, public IInteractionAction {
public:
    explicit DelayAction(const DelayActionConfig& config) : _config(config) {}
    Task<> InvokeAsync(IUnit*, CancellationToken token) override {
        // Converted to float before dividing, so 1500 ms gives 1.5 s and not 1.
        co_await Seconds{static_cast<float>(_config.DelayMs) / 1000, token};
    }

private:
    // Held by reference, so the config must outlive the action.
    const DelayActionConfig& _config;
};

class PlayAnimationAction final : public Lifetime, public IInteractionAction {
public:
    PlayAnimationAction(const PlayAnimationActionConfig& config, IUnit* unit) : _config(config), _unit(unit) {}
    Task<> InvokeAsync(IUnit*, CancellationToken token) override {
        // A unit without an animator ends the step at once, with no wait.
        if (!_unit->HasAnimator()) co_return;
        const float duration = _unit->Animator()->SetTrigger(_config.animation);
        // The trigger has been set either way; skipDuration drops only the wait.
        if (!_config.skipDuration) co_await Seconds{duration, token};
    }

private:
    const PlayAnimationActionConfig& _config;
    Ref<IUnit> _unit;
};

class SetActiveFadeScreenAction final : public Lifetime, public IInteractionAction {
public:
    // The popup is looked up once here and reused by each invocation.
    SetActiveFadeScreenAction(const SetActiveFadeScreenActionConfig& config, IWindowProvider& windowProvider)
        : _config(config), _fadeScreen(windowProvider.GetPopup<CinematicFadePopupModel>()) {}
    Task<> InvokeAsync(IUnit*, CancellationToken token) override {
        (_config.show ? _fadeScreen->Show() : _fadeScreen->Hide()).Execute(nullptr);
        // The wait takes its length from the config and not from the Show or Hide command, which
        // is not awaited.
        co_await Seconds{_config.duration, token};
    }

private:
    const SetActiveFadeScreenActionConfig& _config;
    Ref<CinematicFadePopupModel> _fadeScreen;
};

/// From now on, the NPC follows whoever triggered this.
class SetInfluencerAsLeaderAction final : public Lifetime, public IInteractionAction {
public:
    explicit SetInfluencerAsLeaderAction(IUnit* unit) : _unit(unit) {}
    Task<> InvokeAsync(IUnit* influencer, CancellationToken) override {
        // The unit given to the constructor is the follower, and the influencer argument is the
        // leader.
        _unit->NpcController()->LocalBlackboard()->Leader.SetValue(influencer);
        const std::optional<std::string_view> skin = _unit->Animator()->SkinId().Value();
        Analytics::ButterflyHired(std::string(skin.value_or("")));
        co_return;
    }

private:
    Ref<IUnit> _unit;
};

class InteractionActionFactory final : public Implements<IInteractionActionFactory> {
public:
    explicit InteractionActionFactory(IWindowProvider* windowProvider) : _windowProvider(*windowProvider) {}
    // Only the animation and leader actions need a unit, so a delay or a fade can be built for any
    // target. A config of some other type throws.
    std::shared_ptr<IInteractionAction> Build(const IInteractionActionConfig& cfg,
                                              IInteractableObject* target) override {
        if (const auto* animation = dynamic_cast<const PlayAnimationActionConfig*>(&cfg)) {
            return MakeShared<PlayAnimationAction>(*animation, UnitOf(target));
        }
        if (dynamic_cast<const SetInfluencerAsLeaderActionConfig*>(&cfg) != nullptr) {
            return MakeShared<SetInfluencerAsLeaderAction>(UnitOf(target));
        }
        if (const auto* delay = dynamic_cast<const DelayActionConfig*>(&cfg)) return MakeShared<DelayAction>(*delay);
        if (const auto* fade = dynamic_cast<const SetActiveFadeScreenActionConfig*>(&cfg)) {
            return MakeShared<SetActiveFadeScreenAction>(*fade, _windowProvider);
        }
        throw ArgumentOutOfRangeError("cfg");
    }

private:
    static IUnit* UnitOf(IInteractableObject* target) {
        const auto* controller = dynamic_cast<UnitInteractionController*>(target);
        // The cast also gives null for a null target, so that throws too.
        if (controller == nullptr) throw ArgumentOutOfRangeError("target");
        return controller->Unit();
    }

    IWindowProvider& _windowProvider;
};

}  // namespace

BINDING(InteractionActionFactory) { builder.BindInterfacesTo<InteractionActionFactory>(); }

}  // namespace game
