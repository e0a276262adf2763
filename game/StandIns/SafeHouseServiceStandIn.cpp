/*
 * Binds a safe house service whose two journeys end as soon as they are awaited. The player is not
 * moved to the given position, and the reasons are ignored.
 */
#include "engine/container/Implements.h"
#include "game/Features/SafeHouse/ISafeHouseService.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

/// Nobody can go there yet.
class NoSafeHouse final : public Implements<ISafeHouseService> {
public:
    Task<> EnterSafeHouseAsync(Vector3, Quaternion, SafeHouseEnterReason) override { co_return; }
    Task<> LeaveSafeHouseAsync(Vector3, Quaternion, SafeHouseExitReason) override { co_return; }
};

}  // namespace

STAND_IN(SafeHouseService) { builder.BindInterfacesTo<NoSafeHouse>(); }

}  // namespace game
