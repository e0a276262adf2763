#pragma once
#include "game/units/stats/ISkillStats.h"
#include "game/units/stats/StatsDecorators.h"

namespace game {

/// The stats of one active skill, from its own data and from passive skills. They are recalculated when a modifier is
/// added or removed, not when they are read.
class SkillStatsStorage : public ISkillStats, public IStatsStorage, public IStatsStorageOperations {
public:
    Event<const std::vector<std::string>&>& StatsChanged() override { return _statsChanged; }
    float GetStat(std::string_view name) const override;  // 0: not set
    void RemoveModificator(UpdateStatsDecorator* decorator) override;
    void AddFirstModificator(UpdateStatsDecorator* decorator) override;
    void AddLastModificator(UpdateStatsDecorator* decorator) override;

private:
    void Changed(const UpdateStatsDecorator& decorator);

    DecoratedStatsCollection ChangeableStats;
    std::vector<Stat> _cachedDynamicStats;
    Event<const std::vector<std::string>&> _statsChanged;
};

}  // namespace game
