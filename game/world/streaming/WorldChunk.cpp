/*
 * Moves one chunk from level to level and tells listeners about it. SetPropsLOD only notes the
 * wanted level and, if none is running, starts SetLODRequest, which works until _currentLod has
 * caught up. InternalSetLOD passes each step to the children. The mission stand level is separate
 * and changes at once.
 */
#include "game/world/streaming/WorldChunk.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/world/streaming/WorldConfig.h"

namespace game {

DESCRIBE(WorldChunk, Config, transformPosition, childrenSet)

Task<> WorldChunk::Initialize(int initialLodLevel, const IWorldConfigurations& configurations) {
    _worldConfigurations = &configurations;
    // Equal values mean that nothing is requested, so IsFilling is false at the start.
    _currentLod = _nextRequestedLOD = initialLodLevel;
    _onMissionStandLODUpdated(_missionStandLOD);
    _onPropsLODUpdated(_currentLod);
    return InitializeChildren(initialLodLevel);
}

Task<> WorldChunk::InitializeChildren(int initialLodLevel) {
    std::vector<Task<>> children;
    for (const Ref<IWorldChunkChild>& child : childrenSet) {
        if (child) children.push_back(child->InitializeAsync());
    }
    // All children must be initialized before any of them is given a level.
    co_await WhenAll(std::move(children));
    co_await InternalSetLOD(initialLodLevel);
}

void WorldChunk::SetPropsLOD(int level) {
    // Higher numbers mean less detail, so the limit is a lower bound: with a limit of 1, level 0
    // becomes 1.
    _nextRequestedLOD = std::max(level, _performanceData.MaxPropsLodLevel);
    if (!_isSetLodLevelRunning) SetLODRequest().Forget();
}

Task<> WorldChunk::SetLODRequest() {
    // Clears the flag even if a child throws; otherwise SetPropsLOD would never start another
    // request.
    struct Running {
        explicit Running(bool& flag) : Flag(flag) { Flag = true; }
        ~Running() { Flag = false; }
        bool& Flag;
    } running{_isSetLodLevelRunning};
    while (_nextRequestedLOD != _currentLod) {
        const int next = _nextRequestedLOD;
        // Waits, so that a player who only looks round the corner finds everything unchanged when he returns.
        if (next - _currentLod == 1) {
            // Reached only for a step from, say, 1 to 2; steps from 1 to 3 or from 2 to 1 do not
            // wait. The delay is cut to whole milliseconds.
            const float end = Clock::Time() + std::trunc(_worldConfigurations->DecreaseLodLevelDelay() * 1000) / 1000;
            co_await Until{[this, end] { return _nextRequestedLOD < _currentLod || Clock::Time() >= end; }};
        }
        co_await InternalSetLOD(next);
    }
}

Task<> WorldChunk::InternalSetLOD(int next) {
    for (std::size_t i = 0; i < childrenSet.size(); ++i) {
        if (childrenSet[i]) co_await childrenSet[i]->SetLODAsync(next);
    }
    // Changed only after the last child has finished, so IsFilling stays true while requested
    // details are still appearing.
    _currentLod = next;
    _onPropsLODUpdated(next);
}

void WorldChunk::SetMissionStandLOD(int level) {
    _missionStandLOD = level;
    _onMissionStandLODUpdated(level);
}

Color WorldChunk::GetColor() const {
    constexpr std::array<Color, 5> Levels{
        {{0, 1, 0, 1}, {1, 0.92f, 0.016f, 1}, {1, 0.46f, 0.008f, 1}, {1, 0, 0, 1}, {0, 0, 0, 1}}};
    // Levels above 4 share the last colour.
    return Levels[static_cast<std::size_t>(std::clamp(_currentLod, 0, 4))];
}

bool WorldChunk::Contains(Vector3 point) const {
    // Without a Config the size comes from Initialize, which must then have run. A size of 50
    // around a centre at 25 covers 0 to 50.
    const Vector3 half = (Config != nullptr ? Config->ChunkSize() : _worldConfigurations->ChunkSize()) * 0.5f;
    const Vector3 way = point - transformPosition;
    return std::abs(way.x) <= half.x && std::abs(way.y) <= half.y && std::abs(way.z) <= half.z;
}

}  // namespace game
