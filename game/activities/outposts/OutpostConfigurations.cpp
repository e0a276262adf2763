#include "game/activities/outposts/OutpostConfigurations.h"

#include "engine/base/Errors.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/metagame/core/IContent.h"

namespace game {

DESCRIBE(OutpostConfigData, id, Name, PointId, NextCaptureDelaySec, AcceptDistance, DisableDistance, Radius, Mission,
         Rewards)
DESCRIBE(OutpostConfigurations, configs, positions, defaultStatus, iconColors, attemptAfterFailedAttackDelaySec)

/// Read access to the configuration of one outpost.
struct OutpostConfigurations::View : IOutpostConfiguration, IOutpostExpandedConfiguration {
    View(const OutpostConfigurations& set, std::size_t index) : Set(set), Index(index) {}
    const OutpostConfigData& Data() const { return Set.configs[Index]; }

    std::span<const std::shared_ptr<IContent>> Reward() const override { return Data().Rewards; }
    const LocalizationId& Name() const override { return Data().Name; }
    const MissionPointConfig* Position() const override { return Set.GetPositionConfig(Data().PointId); }
    float Radius() const override { return Data().Radius; }
    const MissionConfig* Mission() const override { return Data().Mission; }
    float NextCaptureDelaySec() const override { return Data().NextCaptureDelaySec; }
    float AcceptDistance() const override { return Data().AcceptDistance; }
    float DisableDistance() const override { return Data().DisableDistance; }

    const OutpostConfigurations& Set;
    std::size_t Index;
};

const OutpostConfigurations::View& OutpostConfigurations::ViewOf(const OutpostId& id) const {
    for (std::size_t i = 0; i < configs.size(); ++i) {
        if (id.Value() != configs[i].id) continue;
        if (_views.size() < configs.size()) _views.resize(configs.size());
        if (_views[i] == nullptr) _views[i] = std::make_shared<View>(*this, i);
        return *_views[i];
    }
    throw InvalidOperationError("There is no outpost " + id.Text());
}

std::vector<OutpostId> OutpostConfigurations::Outposts() const {
    std::vector<OutpostId> ids;
    for (const OutpostConfigData& config : configs) ids.emplace_back(config.id);
    return ids;
}

bool OutpostConfigurations::IsExist(const OutpostId& id) const {
    for (const OutpostConfigData& config : configs) {
        if (id.Value() == config.id) return true;
    }
    return false;
}

const IOutpostConfiguration* OutpostConfigurations::Get(const OutpostId& id) const { return &ViewOf(id); }
const IOutpostExpandedConfiguration* OutpostConfigurations::GetExpanded(const OutpostId& id) const {
    return &ViewOf(id);
}

Color OutpostConfigurations::GetIconColor(OutpostStatus status) const {
    const Color* color = iconColors.Find(status);
    return color != nullptr ? *color : Color{0, 0, 1, 1};
}

}  // namespace game
