/*
 * Binds a car pool without cars. Prewarming ends at once, both ways to retrieve a car give null,
 * and the retrieve event is not raised.
 */
#include "engine/container/Implements.h"
#include "game/Features/Traffic/ICarPool.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoCars final : public Implements<ICarPool> {
public:
    Event<ICarAI*>& OnCarRetrieve() override { return _onCarRetrieve; }
    Task<> Prewarm(const CarConfiguration&, int) override { return Nothing(); }
    ICarAI* Retrieve(const CarConfiguration&) override { return nullptr; }
    ICarAI* Retrieve(const CarConfiguration&, Vector3, Quaternion) override { return nullptr; }
    void Return(ICarAI*) override {}

private:
    // A coroutine without parameters, so its frame does not hold on to the configuration reference
    // passed to Prewarm.
    Task<> Nothing() { co_return; }

    Event<ICarAI*> _onCarRetrieve;
};

}  // namespace

STAND_IN(CarPool) { builder.BindInterfacesTo<NoCars>(); }

}  // namespace game
