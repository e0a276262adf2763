#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/activities/safehouse/SafeHouseConfig.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"

namespace game {
using namespace engine;

class ISafeHouseService {
public:
    virtual ~ISafeHouseService() = default;
    virtual Task<> EnterSafeHouseAsync(Vector3 position, Quaternion rotation, SafeHouseEnterReason reason) = 0;
    virtual Task<> LeaveSafeHouseAsync(Vector3 position, Quaternion rotation, SafeHouseExitReason reason) = 0;
};

}  // namespace game
