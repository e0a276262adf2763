#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"

namespace game {
using namespace engine;

class UpdateStatsDecorator;

class ISkillStats {
public:
    virtual ~ISkillStats() = default;
    virtual Event<const std::vector<std::string>&>& StatsChanged() = 0;  // their names
};

class IStatsStorage {
public:
    virtual ~IStatsStorage() = default;
    virtual float GetStat(std::string_view name) const = 0;
};

class IStatsStorageOperations {
public:
    virtual ~IStatsStorageOperations() = default;
    virtual void RemoveModificator(UpdateStatsDecorator* decorator) = 0;
    virtual void AddFirstModificator(UpdateStatsDecorator* decorator) = 0;
    virtual void AddLastModificator(UpdateStatsDecorator* decorator) = 0;
};

}  // namespace game
