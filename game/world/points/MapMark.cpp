#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
namespace {

using namespace engine;

/// Marks its object on the map, and at the edge of the screen while the player is looking elsewhere.
class MapMark : public Component {
public:
    void Construct(IPointsOfInterestStorage* pointsOfInterest) { _pointsOfInterest = pointsOfInterest; }

protected:
    void OnEnabled() override {
        if (_pointsOfInterest == nullptr) return;
        _point = std::make_shared<MissionPointOfInterest>(
            std::make_shared<PointOfInterestTransformPositionProvider>(&GetTransform(), Vector3{0, Height, 0}),
            Indicator, Icon, true, false);
        _point->SetIsVisible(true);
        _pointsOfInterest->Add(_point.get());
    }
    void OnDisabled() override { Remove(); }
    void OnDestroyed() override { Remove(); }

private:
    void Remove() {
        if (_point != nullptr) _pointsOfInterest->Remove(_point.get());
        _point = nullptr;
    }

    MapIconType Icon = MapIconType::None;
    IndicatorType Indicator = IndicatorType::OffScreen;
    float Height = 0;  // m above its object

    IPointsOfInterestStorage* _pointsOfInterest = nullptr;
    std::shared_ptr<MissionPointOfInterest> _point;

    DESCRIBED(MapMark)
};
DESCRIBE(MapMark, Icon, Indicator, Height)

}  // namespace
}  // namespace game
