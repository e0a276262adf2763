#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// What one look from one place costs to draw.
struct SceneRenderingPerformanceDataEntry {
    Vector3 Position{0};
    Vector3 Direction{0};
    int Vertices = 0;
    int Triangles = 0;
    int Batches = 0;
    int SetPassCalls = 0;

    bool operator==(const SceneRenderingPerformanceDataEntry&) const = default;
    std::string ToString() const;
};

/// Surveys what the city costs to draw: from each place on a grid, looks in eight directions.
class SceneRenderingPerformanceVisualizer {
public:
    enum class ViewType { Vertices, Triangles, Batches, SetPassCalls };
    static constexpr int DirectionsCount = 8;
    static constexpr float DirectionAngleStep = 45;  // degrees

    /// Each line: "(x, y, z),(x, y, z),triangles,vertices,batches,calls". A line with less is an error.
    void Visualize(std::string_view data);
    bool IsDataReady() const { return _isDataReady; }
    int CellsCount() const { return _cellsCount; }
    float CellSize() const { return _cellSize; }  // m
    int MaxValue(ViewType viewType) const { return _maxValues.at(viewType); }
    const std::vector<SceneRenderingPerformanceDataEntry>& DataEntries() const { return _dataEntries; }
    /// Columns over the surveyed places, red where one look costs most: lines, as long as DebugDraw is on.
    void Draw(ViewType viewType) const;

    static int GetDirectionIndex(float direction);  // degrees
    static int GetComponentValue(const SceneRenderingPerformanceDataEntry& entry, ViewType viewType);

private:
    std::vector<SceneRenderingPerformanceDataEntry> _dataEntries;
    std::map<ViewType, int> _maxValues;
    bool _isDataReady = false;
    int _cellsCount = 0;
    float _cellSize = 0;
};

}  // namespace game
