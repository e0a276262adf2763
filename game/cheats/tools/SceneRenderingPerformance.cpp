#include "game/cheats/tools/SceneRenderingPerformance.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/program/Script.h"
#include "engine/render/DebugDraw.h"

namespace game {
namespace {

std::string TextOf(Vector3 v) { return Format("({0}, {1}, {2})", v.x, v.y, v.z); }

/// Draws a survey read from a file.
Task<> ShowSurvey(ScriptArguments arguments) {
    std::ifstream file(arguments.Text(0));
    if (!file) throw ArgumentError("Can't read the survey " + arguments.Text(0));
    std::ostringstream text;
    text << file.rdbuf();
    SceneRenderingPerformanceVisualizer survey;
    survey.Visualize(text.str());
    DebugDraw::SetOn(true);
    survey.Draw(SceneRenderingPerformanceVisualizer::ViewType::Triangles);
    co_return;
}
const ScriptStep s_survey{"survey", "FILE",
                          "reads a file that says what each place costs to draw, and shows it as columns in the city",
                          &ShowSurvey};

}  // namespace

std::string SceneRenderingPerformanceDataEntry::ToString() const {
    return Format(
        "SceneRenderingPerformanceDataEntry {{ Position = {0}, Direction = {1}, Vertices = {2}, Triangles = {3}, "
        "Batches = {4}, SetPassCalls = {5} }}",
        TextOf(Position), TextOf(Direction), Vertices, Triangles, Batches, SetPassCalls);
}

void SceneRenderingPerformanceVisualizer::Visualize(std::string_view data) {
    *this = {};
    for (ViewType type : {ViewType::Vertices, ViewType::Triangles, ViewType::Batches, ViewType::SetPassCalls})
        _maxValues[type] = 0;
    std::istringstream lines{std::string(data)};
    for (std::string line; std::getline(lines, line);) {
        if (line.empty()) continue;
        std::replace_if(
            line.begin(), line.end(), [](char c) { return c == '(' || c == ')' || c == ','; }, ' ');
        std::istringstream fields(line);
        SceneRenderingPerformanceDataEntry entry;
        fields >> entry.Position.x >> entry.Position.y >> entry.Position.z >> entry.Direction.x >> entry.Direction.y >>
            entry.Direction.z >> entry.Triangles >> entry.Vertices >> entry.Batches >> entry.SetPassCalls;
        if (!fields) throw ArgumentError("A line of the survey lacks a figure: " + line);
        for (auto& [type, most] : _maxValues) most = std::max(most, GetComponentValue(entry, type));
        _dataEntries.push_back(entry);
    }
    if (_dataEntries.size() <= DirectionsCount) throw ArgumentError("The survey has fewer than two places");
    _cellSize = Distance(_dataEntries[DirectionsCount].Position, _dataEntries[0].Position);
    _cellsCount = static_cast<int>(_dataEntries.size()) / DirectionsCount;
    _isDataReady = true;
}

void SceneRenderingPerformanceVisualizer::Draw(ViewType viewType) const {
    constexpr float Seconds = 3600, Tallest = 20;  // m
    const auto most = static_cast<float>(std::max(_maxValues.at(viewType), 1));
    for (const SceneRenderingPerformanceDataEntry& entry : _dataEntries) {
        const float share = static_cast<float>(GetComponentValue(entry, viewType)) / most;
        const Vector3 foot = entry.Position + entry.Direction * (_cellSize / 4);
        DebugDraw::Line(foot, foot + Vector3{0, share * Tallest, 0}, {share, 1 - share, 0.1f, 1}, Seconds);
    }
}

int SceneRenderingPerformanceVisualizer::GetDirectionIndex(float direction) {
    return static_cast<int>(std::floor(direction / DirectionAngleStep));
}

int SceneRenderingPerformanceVisualizer::GetComponentValue(const SceneRenderingPerformanceDataEntry& entry,
                                                           ViewType viewType) {
    switch (viewType) {
        case ViewType::Vertices:
            return entry.Vertices;
        case ViewType::Triangles:
            return entry.Triangles;
        case ViewType::Batches:
            return entry.Batches;
        case ViewType::SetPassCalls:
            return entry.SetPassCalls;
    }
    return 0;
}

}  // namespace game
