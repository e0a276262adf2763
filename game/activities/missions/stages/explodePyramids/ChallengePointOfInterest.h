#pragma once
#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/missions/stages/explodePyramids/IChallengePointOfInterest.h"

namespace game {
using namespace engine;

class DestroyableProps;
class IMapIconFactory;
class IScreenSpaceIndicatorsFactory;
class MissionPointOfInterest;
struct MapIconViewModel;
struct SimpleIndicatorViewModel;

/// A prop in a pyramid, marked on the screen and on the map while it is intact.
class ChallengePointOfInterest : public Component, public IChallengePointOfInterest {
public:
    ChallengePointOfInterest();
    ~ChallengePointOfInterest() override;
    void Construct(IScreenSpaceIndicatorsFactory* screenIndicatorsFactory, IMapIconFactory* mapIconFactory);
    bool IsDestroyed() const override { return _isDestroyed; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { RemoveMarkers(); }

private:
    void RemoveMarkers();

    float indicatorScale = 0;                 // m from the prop up to the marker
    Ref<DestroyableProps> destroyableObject;  // none: the one on this object
    IScreenSpaceIndicatorsFactory* _screenIndicatorsFactory = nullptr;
    IMapIconFactory* _mapIconFactory = nullptr;
    std::unique_ptr<MissionPointOfInterest> _missionPointOfInterest;
    std::shared_ptr<SimpleIndicatorViewModel> _indicatorViewModel;
    std::shared_ptr<MapIconViewModel> _mapIconViewModel;
    bool _isDestroyed = false;

    DESCRIBED(ChallengePointOfInterest)
};

}  // namespace game
