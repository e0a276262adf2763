#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "game/metagame/core/QualityLevel.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class ICityCrowdStopAreaStorage;
class IPerformanceService;
class IPlayerProvider;
class IUnit;
class IUnitFactory;

/// A person who belongs to a place, such as a seller or a friend waiting there. He is there while the player is near;
/// if he is chased away or killed, he is only replaced when nobody can see it.
class StreetPost : public Component {
public:
    void Construct(IUnitFactory* unitFactory, IPlayerProvider* playerProvider,
                   ICityCrowdStopAreaStorage* stopAreaStorage, IPerformanceService* performanceService);

    /// Sends the present person away, and lets nobody else come.
    void SetIsClosed(bool isClosed) { _isClosed = isClosed; }
    const IUnit* Person() const { return _unit.Get(); }  // nullptr: nobody is there now

protected:
    void OnStart() override;  // a person there disappears together with the scene

private:
    Routine Watch();
    void Come();
    void Leave();

    UnitBlueprintConfig Who;
    QualityLevel MinimalQualityLevel = QualityLevel::ExtraLow;
    float ComesWithin = 85, LeavesBeyond = 105;  // m from the player

    IUnitFactory* _unitFactory = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    ICityCrowdStopAreaStorage* _stopAreaStorage = nullptr;
    IPerformanceService* _performanceService = nullptr;
    Ref<IUnit> _unit;
    bool _isClosed = false;

    DESCRIBED(StreetPost)
};

}  // namespace game
