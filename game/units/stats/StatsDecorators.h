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

/// What a passive skill does to one number of an active one.
struct StatOperationModel {
    const std::string& StatName() const { return stat.Name; }
    float DoOperation(float inner) const;

    Stat stat;  // which one, and by how much
    StatOperation operation = StatOperation::Plus;

    DESCRIBED(StatOperationModel)
};

/// Changes the stats that pass through it. Only the first operation on a name counts.
class UpdateStatsDecorator {
public:
    explicit UpdateStatsDecorator(std::vector<StatOperationModel> operations) : _operations(std::move(operations)) {}
    std::vector<Stat> AllStats() const;  // those that it changes, each 0
    std::vector<Stat> GetStats(std::vector<Stat> incoming) const;

private:
    std::vector<StatOperationModel> _operations;
};

/// Numbers by names, each of which is there once.
class StatsCollection {
public:
    const std::vector<Stat>& AllStats() const { return _stats; }
    void UpdateStat(const Stat& stat);
    void RemoveStat(std::string_view name);
    float GetStat(std::string_view name) const;  // one that is not there is 0, with an error in the log

private:
    std::vector<Stat> _stats;
};

/// Passes a collection through decorators, one after the other. They belong to whoever made them.
class DecoratedStatsCollection {
public:
    std::vector<Stat> AllStats() const;
    void AddStat(const Stat& stat) { _defaultStatsCollection.UpdateStat(stat); }
    float GetStat(std::string_view name) const;  // worked out anew; a missing one is 0, with an error in the log
    void AddDecoratorAtStart(const UpdateStatsDecorator* decorator);
    void AddDecoratorAtEnd(const UpdateStatsDecorator* decorator);
    void RemoveDecorator(const UpdateStatsDecorator* decorator);

private:
    void Register(const UpdateStatsDecorator& decorator);

    StatsCollection _defaultStatsCollection;
    std::vector<const UpdateStatsDecorator*> _allStatsDecorators;
};

}  // namespace game
