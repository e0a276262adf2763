#pragma once
#include <vector>

namespace game {

struct Skin;
struct UnitAgentConfig;

class IUnitPoolConfigurations {
public:
    virtual ~IUnitPoolConfigurations() = default;
    virtual std::vector<const Skin*> SkinsToPreCreate() const = 0;  // each as often as it is wanted
    virtual int UnitsToPreCreateAmount() const = 0;
    virtual std::vector<const UnitAgentConfig*> AgentsToPreCreate() const = 0;  // each as often as it is wanted
};

}  // namespace game
