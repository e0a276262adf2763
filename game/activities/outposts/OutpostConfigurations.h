#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"
#include "game/metagame/core/OutpostStatus.h"
#include "game/metagame/progress/IOutpostConfigurationSet.h"

namespace game {
using namespace engine;

class IContent;
struct MissionConfig;
struct MissionPointConfig;

class IOutpostExpandedConfiguration {
public:
    virtual ~IOutpostExpandedConfiguration() = default;
    virtual const LocalizationId& Name() const = 0;
    virtual const MissionPointConfig* Position() const = 0;  // nullptr if the point is missing
    virtual float Radius() const = 0;                        // m, like the distances
    virtual const MissionConfig* Mission() const = 0;
    virtual float NextCaptureDelaySec() const = 0;
    virtual float AcceptDistance() const = 0;
    virtual float DisableDistance() const = 0;
};
class IOutpostExpandedConfigurationSet {
public:
    virtual ~IOutpostExpandedConfigurationSet() = default;
    virtual const IOutpostExpandedConfiguration* GetExpanded(const OutpostId& id) const = 0;
    virtual Color GetIconColor(OutpostStatus status) const = 0;
    virtual double AttemptAfterFailedAttackDelaySec() const = 0;
};

struct OutpostConfigData {
    std::string id;
    LocalizationId Name;
    MissionPointId PointId;         // its centre
    float NextCaptureDelaySec = 0;  // how long enemies leave it alone after it was cleared
    float AcceptDistance = 0;       // m; closer than this its mission becomes active
    float DisableDistance = 0;      // m; farther away it is switched off again
    float Radius = 0;               // m
    const MissionConfig* Mission = nullptr;
    std::vector<std::shared_ptr<IContent>> Rewards;

    DESCRIBED(OutpostConfigData)
};
struct OutpostConfigurations : IOutpostConfigurationSet, IOutpostExpandedConfigurationSet, IMissionPointSetProvider {
    using Implemented =
        InterfaceList<IOutpostExpandedConfigurationSet, IOutpostConfigurationSet, IMissionPointSetProvider>;
    std::vector<OutpostId> Outposts() const override;
    OutpostStatus DefaultStatus() const override { return defaultStatus; }
    const IOutpostConfiguration* Get(const OutpostId& id) const override;
    bool IsExist(const OutpostId& id) const override;
    const IOutpostExpandedConfiguration* GetExpanded(const OutpostId& id) const override;
    Color GetIconColor(OutpostStatus status) const override;
    double AttemptAfterFailedAttackDelaySec() const override { return attemptAfterFailedAttackDelaySec; }
    const MissionPositionsSetConfig& GetAllPositions() const override { return positions; }

    std::vector<OutpostConfigData> configs;
    MissionPositionsSetConfig positions;
    OutpostStatus defaultStatus = OutpostStatus::Captured;  // of a newly discovered one
    OrderedMap<OutpostStatus, Color> iconColors;
    double attemptAfterFailedAttackDelaySec = 0;

private:
    struct View;
    const View& ViewOf(const OutpostId& id) const;
    mutable std::vector<std::shared_ptr<View>> _views;

    DESCRIBED(OutpostConfigurations)
};

}  // namespace game
