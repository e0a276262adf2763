/*
 * Gives grid tests fixed performance and grid settings in place of the game's own services. Calls
 * that would change the quality or the battle state do nothing, so the level stays High at index
 * 0, and a test changes Data directly.
 */
#pragma once
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/world/grid/SceneGridConfig.h"

namespace game {

/// The highest quality level, with settings that a test can change.
struct TestPerformance final : IPerformanceService {
    void Initialize() override {}
    Event<const PerformanceSettingsData&>& OnSettingsUpdated() override { return Updated; }
    int CurrentQualityIndex() const override { return 0; }
    QualityLevel CurrentQualityLevel() const override { return QualityLevel::High; }
    // A reference, so a change to Data is seen at the next call without an event.
    const PerformanceSettingsData& CurrentPerformanceSettings() const override { return Data; }
    void SetIsBattleStarted(bool) override {}
    void SetQualityLevel(QualityLevel) override {}
    bool TryDowngrade() override { return false; }
    bool TryUpgrade() override { return false; }
    Event<const PerformanceSettingsData&> Updated;
    PerformanceSettingsData Data{{}};
};
// Cells of 20 match the grids that the tests build, and without shuffling the perimeter cells keep
// a repeatable order.
struct TestGridSettings final : ISceneGridConfiguration {
    float CellSize() const override { return 20; }
    bool DisableTick() const override { return false; }
    void SetDisableTick(bool) override {}
    bool ShufflePerimeterCells() const override { return false; }
};

}  // namespace game
