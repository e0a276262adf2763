/*
 * Turns a free-play configuration into the event that plays it, choosing by the configuration's
 * dynamic type.
 */
#include "engine/base/Errors.h"
#include "game/activities/freeplay/RamCarEvent.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class FreePlayEventsFactory final : public Implements<IFreePlayEventsFactory> {
public:
    FreePlayEventsFactory(SignalBus* signalBus, ICarPool* carPool, IUnitFactory* unitFactory,
                          IPlayerProvider* playerProvider, ISearchRoadObjectsService* searchRoadObjectsService,
                          ICrimeStarsSystem* crimeStarsSystem)
        : _services{signalBus, carPool, unitFactory, playerProvider, searchRoadObjectsService, crimeStarsSystem} {}
    std::shared_ptr<IFreePlayEvent> Create(const AbstractFreePlayEventConfiguration& eventConfig) override {
        // The pointer form of the cast gives null for another type, so further kinds can be tested
        // in turn before the throw. An event built on FreePlayEventAbstract keeps a reference to
        // its configuration, which therefore has to outlive it.
        if (const auto* ramCar = dynamic_cast<const RamCarEventConfiguration*>(&eventConfig)) {
            return MakeShared<RamCarEvent>(_services, *ramCar);
        }
        throw ArgumentOutOfRangeError("eventConfig");
    }

private:
    RamCarEventServices _services;
};

}  // namespace

BINDING(FreePlayEventsFactory) { builder.BindInterfacesTo<FreePlayEventsFactory>(); }

}  // namespace game
