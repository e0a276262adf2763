#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/metagame/core/Stat.h"

namespace game {
using namespace engine;

enum class StatOperation { Plus, Minus, Multiplie };
DESCRIBE_ENUM(StatOperation, Plus, Minus, Multiplie)

/// How a passive skill changes one stat of an active one.
struct StatOperationModel {
    const std::string& StatName() const { return stat.Name; }
    float DoOperation(float inner) const;

    Stat stat;  // which stat, and by how much
    StatOperation operation = StatOperation::Plus;

    DESCRIBED(StatOperationModel)
};

/// Changes the stats passed through it. For each name, only the first operation counts.
class UpdateStatsDecorator {
public:
    explicit UpdateStatsDecorator(std::vector<StatOperationModel> operations) : _operations(std::move(operations)) {}
    std::vector<Stat> AllStats() const;  // the stats it changes, each at 0
    std::vector<Stat> GetStats(std::vector<Stat> incoming) const;

private:
    std::vector<StatOperationModel> _operations;
};

/// Stats by name, without duplicates.
class StatsCollection {
public:
    const std::vector<Stat>& AllStats() const { return _stats; }
    void UpdateStat(const Stat& stat);
    void RemoveStat(std::string_view name);
    float GetStat(std::string_view name) const;  // 0 if missing, with an error in the log

private:
    std::vector<Stat> _stats;
};

/// Passes a collection through decorators in turn. It doesn't own them.
class DecoratedStatsCollection {
public:
    std::vector<Stat> AllStats() const;
    void AddStat(const Stat& stat) { _defaultStatsCollection.UpdateStat(stat); }
    float GetStat(std::string_view name) const;  // recalculated each time; 0 if missing, with an error in the log
    void AddDecoratorAtStart(const UpdateStatsDecorator* decorator);
    void AddDecoratorAtEnd(const UpdateStatsDecorator* decorator);
    void RemoveDecorator(const UpdateStatsDecorator* decorator);

private:
    void Register(const UpdateStatsDecorator& decorator);

    StatsCollection _defaultStatsCollection;
    std::vector<const UpdateStatsDecorator*> _allStatsDecorators;
};

}  // namespace game
