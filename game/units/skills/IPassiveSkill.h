/*
 * Lets a manager switch a unit's passive skill on and off, advance it over time and ask how long
 * it has left.
 */
#pragma once
#include <optional>
#include <string>

namespace game {

class IPassiveSkill {
public:
    virtual ~IPassiveSkill() = default;
    virtual const std::string& Key() const = 0;
    virtual const std::string& Family() const = 0;
    virtual float Lifetime() const = 0;           // seconds since it was last activated
    virtual std::optional<float> TimeLeft() = 0;  // s; none: unlimited
    virtual bool IsActive() const = 0;
    // Separate from IsActive: a skill that is enabled but no longer active has ended by itself,
    // and the manager then disables it.
    virtual bool IsEnabled() const = 0;
    virtual void SetIsEnabled(bool isEnabled) = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    virtual void Tick(float step) = 0;
};

}  // namespace game
