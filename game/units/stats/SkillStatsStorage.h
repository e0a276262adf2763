#pragma once
#include "game/units/stats/ISkillStats.h"
#include "game/units/stats/StatsDecorators.h"

namespace game {

/// The numbers of one active skill, as its own data and passive skills make them. They are worked out when somebody
/// comes or goes, not when they are asked for.
class SkillStatsStorage : public ISkillStats, public IStatsStorage, public IStatsStorageOperations {
public:
    Event<const std::vector<std::string>&>& StatsChanged() override { return _statsChanged; }
    float GetStat(std::string_view name) const override;  // 0: nobody gave one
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
