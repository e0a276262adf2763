#include "game/units/stats/SkillStatsStorage.h"

namespace game {

float SkillStatsStorage::GetStat(std::string_view name) const {
    for (const Stat& stat : _cachedDynamicStats) {
        if (stat.Name == name) return stat.Value;
    }
    return 0;
}

void SkillStatsStorage::AddFirstModificator(UpdateStatsDecorator* decorator) {
    ChangeableStats.AddDecoratorAtStart(decorator);
    Changed(*decorator);
}

void SkillStatsStorage::AddLastModificator(UpdateStatsDecorator* decorator) {
    ChangeableStats.AddDecoratorAtEnd(decorator);
    Changed(*decorator);
}

void SkillStatsStorage::RemoveModificator(UpdateStatsDecorator* decorator) {
    ChangeableStats.RemoveDecorator(decorator);
    Changed(*decorator);
}

void SkillStatsStorage::Changed(const UpdateStatsDecorator& decorator) {
    _cachedDynamicStats = ChangeableStats.AllStats();
    if (!_statsChanged.HasHandlers()) return;
    std::vector<std::string> names;
    for (const Stat& stat : decorator.AllStats()) names.push_back(stat.Name);
    _statsChanged(names);
}

}  // namespace game
