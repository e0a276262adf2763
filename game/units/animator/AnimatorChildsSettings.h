/*
 * Describes things that an animation can switch on a unit, and a scaled curve. Each setting offers
 * two event names as keys; whoever receives an event compares it with them and calls Enable or
 * Disable. The settings keep no record of being on, so either call may be repeated or come first.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class IUnit;

/// An authored curve and the factor for its values.
struct AnimatedCurveData {
    AnimationCurve curve;
    float valueScaler = 1;

    // Scales the value, not the time: a curve value of .5 with a scaler of 4 gives 2.
    float Evaluate(float time) const { return curve.Evaluate(time) * valueScaler; }

    DESCRIBED(AnimatedCurveData)
};

/// Something that an animation switches on and off on its unit, using two events.
class IAnimatorChildsSettings {
public:
    virtual ~IAnimatorChildsSettings() = default;
    // Refers to the setting's own string, so it must not be kept longer than the setting.
    virtual const std::string& EnableKey() const = 0;
    virtual const std::string& DisableKey() const = 0;
    // The three kinds below all accept a null unit.
    virtual void Enable(IUnit* unit) = 0;
    virtual void Disable(IUnit* unit) = 0;
};

// A new value must also be added to the description below and to Run in the .cpp.
enum class AnimatorAction { ResetGameCamera, CompleteCameraBlend };
DESCRIBE_ENUM(AnimatorAction, ResetGameCamera, CompleteCameraBlend)

class AnimatorActionsSettings : public IAnimatorChildsSettings {
public:
    const std::string& EnableKey() const override { return EnableEvent; }
    const std::string& DisableKey() const override { return DisableEvent; }
    void Enable(IUnit* unit) override;
    void Disable(IUnit* unit) override;

    // Two separate lists: Disable runs its own actions and doesn't undo those of Enable.
    std::vector<AnimatorAction> EnableActions, DisableActions;
    std::string EnableEvent, DisableEvent;

    DESCRIBED(AnimatorActionsSettings)
};

/// Switches the object of one bone.
class AnimatorBoneSettings : public IAnimatorChildsSettings {
public:
    const std::string& EnableKey() const override { return EnableEvent; }
    const std::string& DisableKey() const override { return DisableEvent; }
    void Enable(IUnit* unit) override;
    void Disable(IUnit* unit) override;

    std::string BoneName, EnableEvent, DisableEvent;

    DESCRIBED(AnimatorBoneSettings)
};

// Switches the listed objects themselves, whichever unit is passed.
class AnimatorGameObjectSettings : public IAnimatorChildsSettings {
public:
    const std::string& EnableKey() const override { return EnableEvent; }
    const std::string& DisableKey() const override { return DisableEvent; }
    void Enable(IUnit* unit) override;
    void Disable(IUnit* unit) override;

    std::vector<Ref<SceneObject>> Objects;
    std::string EnableEvent, DisableEvent;

    DESCRIBED(AnimatorGameObjectSettings)
};

}  // namespace game
