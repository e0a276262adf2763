#pragma once
#include <vector>

namespace game {

struct Skin;
struct UnitAgentConfig;

class IUnitPoolConfigurations {
public:
    virtual ~IUnitPoolConfigurations() = default;
    virtual std::vector<const Skin*> SkinsToPreCreate() const = 0;  // each repeated as often as needed
    virtual int UnitsToPreCreateAmount() const = 0;
    virtual std::vector<const UnitAgentConfig*> AgentsToPreCreate() const = 0;  // each repeated as often as needed
};

}  // namespace game
