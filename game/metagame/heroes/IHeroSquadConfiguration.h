/*
 * Lets other code read the squad's settings without depending on the game config, from which
 * HeroSquadConfiguration takes them.
 */
#pragma once
#include <string>
#include <vector>

namespace game {

class IHeroSquadConfiguration {
public:
    virtual ~IHeroSquadConfiguration() = default;
    virtual int MembersAmountLimit() const = 0;
    virtual float AttackPowerScale() const = 0;  // 0 to 1
    virtual const std::string& ChangeEffect() const = 0;
    virtual const std::vector<std::string>& AvailableToInterruptFamilies() const = 0;
};

}  // namespace game
