#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IPlayerProvider;
class IShelter;
class IShelterProvider;

/// Keeps track of which shelters near the player hide somebody from him, checking a few each frame.
class ShelterAvailabilityUpdateSystem final : public Implements<INeedInitialize> {
public:
    static constexpr int PerformSheltersPerStep = 20;

    ShelterAvailabilityUpdateSystem(IPlayerProvider* playerProvider, IShelterProvider* shelterProvider);
    void Initialize() override { UpdateForever().Forget(); }

private:
    Task<> UpdateForever();
    void Update();
    void BeginPass(Vector3 playerPosition);

    IPlayerProvider& _playerProvider;
    IShelterProvider& _shelterProvider;
    std::vector<Ref<IShelter>> _waiting;  // still to check in this pass, the next one last
};

}  // namespace game
