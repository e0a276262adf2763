#pragma once
#include <memory>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"
#include "game/common/signals/EncounterStatus.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IContent;
struct EncounterDatabaseEntry;
struct MissionPointConfig;

/// A small mission in the street: the player joins by coming near, and leaves by going away.
class IEncounterInstance {
public:
    virtual ~IEncounterInstance() = default;
    virtual const MissionId& Id() const = 0;
    virtual EncounterStatus Status() const = 0;
    virtual EncounterAnalyticStatus AnalyticStatus() const = 0;
    virtual void SetAnalyticStatus(EncounterAnalyticStatus status) = 0;  // also updates the other status
    virtual const MissionPointConfig& MissionCenterPoint() const = 0;
    virtual Task<> Clear(MissionClearReason reason) = 0;
    virtual void Complete() = 0;
    virtual const std::vector<std::shared_ptr<IContent>>& GetReward() const = 0;
};
class IEncounterInstanceFactory {
public:
    virtual ~IEncounterInstanceFactory() = default;
    virtual Task<std::shared_ptr<IEncounterInstance>> SpawnAsync(const EncounterDatabaseEntry* entry) = 0;
};
class IClosestEncounterProvider {
public:
    virtual ~IClosestEncounterProvider() = default;
    virtual const EncounterDatabaseEntry* TryFindClosestEncounter(Vector3 position) const = 0;  // or nullptr
};

}  // namespace game
