/*
 * Keeps one mediator per listed point of interest. Adding a point has the factory create a
 * mediator, activates it and stores it under the point's pointer; removing the point takes the
 * entry out and deactivates its mediator. Null and already listed points are ignored on adding,
 * unknown ones on removal.
 */
#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/world/points/IPointOfInterest.h"

namespace game {
namespace {

/// All points of interest. Each one has a mediator that shows it while it is listed.
class PointsOfInterestStorage final : public Implements<IPointsOfInterestStorage> {
public:
    explicit PointsOfInterestStorage(IPointOfInterestMediatorFactory* factory) : _factory(factory) {}

    void Add(IPointOfInterest* pointOfInterest) override {
        if (pointOfInterest == nullptr || _pointSet.Find(pointOfInterest) != nullptr) return;
        std::shared_ptr<IPointOfInterestMediator> mediator = _factory->Create(pointOfInterest);
        mediator->Activate();
        _pointSet[pointOfInterest] = std::move(mediator);
    }
    void Remove(IPointOfInterest* pointOfInterest) override {
        const auto* found = _pointSet.Find(pointOfInterest);
        if (found == nullptr) return;
        // This copy keeps the mediator alive after its entry is gone; found points into the map
        // and must not be used past the removal.
        const std::shared_ptr<IPointOfInterestMediator> mediator = *found;
        _pointSet.Remove(pointOfInterest);
        mediator->Deactivate();
    }

private:
    IPointOfInterestMediatorFactory* _factory;
    OrderedMap<IPointOfInterest*, std::shared_ptr<IPointOfInterestMediator>> _pointSet;
};

}  // namespace

BINDING(PointsOfInterestStorage) { builder.BindInterfacesTo<PointsOfInterestStorage>(); }

}  // namespace game
