#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/world/streaming/IWorld.h"

namespace game {

struct WorldConfig;

/// A cube of the city with its props, which appear and disappear step by step with its level of detail.
class WorldChunk : public Component, public IWorldChunk {
public:
    Event<int>& OnPropsLODUpdated() override { return _onPropsLODUpdated; }
    Event<int>& OnMissionStandLODUpdated() override { return _onMissionStandLODUpdated; }
    Vector3 CenterPosition() const override { return transformPosition; }
    int PropsLOD() const override { return _currentLod; }
    int MissionStandLOD() const override { return _missionStandLOD; }
    Task<> Initialize(int initialLodLevel, const IWorldConfigurations& configurations) override;
    void SetPropsLOD(int level) override;
    void SetMissionStandLOD(int level) override;
    void SetQuality(WorldPerformanceData data) override { _performanceData = data; }
    bool Contains(Vector3 point) const override;  // including its faces
    bool IsFilling() const override { return _nextRequestedLOD < _currentLod; }

    Color GetColor() const;  // the colour of its level, for debug lines

    const WorldConfig* Config = nullptr;
    Vector3 transformPosition{0};  // its centre, in the world
    std::vector<Ref<IWorldChunkChild>> childrenSet;

private:
    Task<> InitializeChildren(int initialLodLevel);
    Task<> SetLODRequest();
    Task<> InternalSetLOD(int next);

    Event<int> _onPropsLODUpdated, _onMissionStandLODUpdated;
    int _missionStandLOD = 0;
    int _nextRequestedLOD = 0;
    int _currentLod = 0;
    const IWorldConfigurations* _worldConfigurations = nullptr;
    bool _isSetLodLevelRunning = false;
    WorldPerformanceData _performanceData;

    DESCRIBED(WorldChunk)
};

}  // namespace game
