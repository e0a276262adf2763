#include "game/units/stats/StatsDecorators.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace game {

DESCRIBE(StatOperationModel, stat, operation)

namespace {

template <class Stats> auto Find(Stats& stats, std::string_view name) {
    return std::find_if(stats.begin(), stats.end(), [name](const Stat& stat) { return stat.Name == name; });
}

float ValueOf(const std::vector<Stat>& stats, std::string_view name) {
    auto found = Find(stats, name);
    if (found != stats.end()) return found->Value;
    Log::Error("Attemp to get uninitialized stat " + std::string(name) + ". Returned 0");
    return 0;
}

}  // namespace

float StatOperationModel::DoOperation(float inner) const {
    switch (operation) {
        case StatOperation::Plus:
            return stat.Value + inner;
        case StatOperation::Minus:
            return inner - stat.Value;
        case StatOperation::Multiplie:
            return stat.Value * inner;
    }
    return inner;
}

std::vector<Stat> UpdateStatsDecorator::AllStats() const {
    std::vector<Stat> all;
    for (const StatOperationModel& operation : _operations) all.push_back({operation.StatName(), 0});
    return all;
}

std::vector<Stat> UpdateStatsDecorator::GetStats(std::vector<Stat> incoming) const {
    for (Stat& stat : incoming) {
        auto operation = std::find_if(_operations.begin(), _operations.end(),
                                      [&stat](const StatOperationModel& one) { return one.StatName() == stat.Name; });
        if (operation != _operations.end()) stat.Value = operation->DoOperation(stat.Value);
    }
    return incoming;
}

void StatsCollection::UpdateStat(const Stat& stat) {
    auto known = Find(_stats, stat.Name);
    if (known == _stats.end()) {
        _stats.push_back(stat);
    } else {
        known->Value = stat.Value;
    }
}

void StatsCollection::RemoveStat(std::string_view name) {
    auto known = Find(_stats, name);
    if (known != _stats.end()) _stats.erase(known);
}

float StatsCollection::GetStat(std::string_view name) const { return ValueOf(_stats, name); }

std::vector<Stat> DecoratedStatsCollection::AllStats() const {
    std::vector<Stat> stats = _defaultStatsCollection.AllStats();
    for (const UpdateStatsDecorator* decorator : _allStatsDecorators) stats = decorator->GetStats(std::move(stats));
    return stats;
}

float DecoratedStatsCollection::GetStat(std::string_view name) const { return ValueOf(AllStats(), name); }

void DecoratedStatsCollection::Register(const UpdateStatsDecorator& decorator) {
    for (const Stat& stat : decorator.AllStats()) _defaultStatsCollection.UpdateStat(stat);
}

void DecoratedStatsCollection::AddDecoratorAtStart(const UpdateStatsDecorator* decorator) {
    Register(*decorator);
    _allStatsDecorators.insert(_allStatsDecorators.begin(), decorator);
}

void DecoratedStatsCollection::AddDecoratorAtEnd(const UpdateStatsDecorator* decorator) {
    Register(*decorator);
    _allStatsDecorators.push_back(decorator);
}

void DecoratedStatsCollection::RemoveDecorator(const UpdateStatsDecorator* decorator) {
    auto known = std::find(_allStatsDecorators.begin(), _allStatsDecorators.end(), decorator);
    if (known != _allStatsDecorators.end()) _allStatsDecorators.erase(known);
}

}  // namespace game
