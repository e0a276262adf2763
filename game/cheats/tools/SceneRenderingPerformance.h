#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// The cost of drawing one view from one place.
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

/// Shows what it costs to draw the city: eight views from each place on a grid.
class SceneRenderingPerformanceVisualizer {
public:
    enum class ViewType { Vertices, Triangles, Batches, SetPassCalls };
    static constexpr int DirectionsCount = 8;
    static constexpr float DirectionAngleStep = 45;  // degrees

    /// Each line has the form "(x, y, z),(x, y, z),triangles,vertices,batches,calls". A shorter one is an error.
    void Visualize(std::string_view data);
    bool IsDataReady() const { return _isDataReady; }
    int CellsCount() const { return _cellsCount; }
    float CellSize() const { return _cellSize; }  // m
    int MaxValue(ViewType viewType) const { return _maxValues.at(viewType); }
    const std::vector<SceneRenderingPerformanceDataEntry>& DataEntries() const { return _dataEntries; }
    /// Draws columns over the surveyed places, red where a view is expensive. The lines last while DebugDraw is on.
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
