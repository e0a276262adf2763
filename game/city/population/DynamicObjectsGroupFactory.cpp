#include "game/city/population/DynamicObjectsGroupFactory.h"

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/city/companions/NightButterflyConfiguration.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/Binding.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"

namespace game {

BINDING(DynamicObjectsGroupFactory) { builder.BindInterfacesTo<DynamicObjectsGroupFactory>(); }

std::shared_ptr<IDynamicObjectsGroup> DynamicObjectsGroupFactory::InstantiateGroup(DynamicObjectGroupConfig& config) {
    const IGameFeaturesConfiguration& features = *_gameFeaturesConfiguration;
    if (config.Id == SceneGridUtility::ProstituteDynamicObjectGroup) {
        config.MaxObjectsAmount = _nightButterflyConfiguration->MaxAmount();
        config.PreferredObjectsAmount = _nightButterflyConfiguration->PreferredAmount();
        return MakeShared<ProstituteDynamicObjectGroup>(_nightButterflyService, &config, _gridCellProvider,
                                                        _dayNightCycle);
    }
    if (config.Id == SceneGridUtility::NpcDynamicObjectGroup) {
        if (features.IsNpcAmountOverride()) {
            config.MaxObjectsAmount = features.MaxNpcAmount();
            config.PreferredObjectsAmount = features.PreferNpcAmount();
        }
        return MakeShared<NpcDynamicObjectGroup>(_cityCrowdService, &config, _gridCellProvider, _dayNightCycle);
    }
    if (config.Id == SceneGridUtility::CarDynamicObjectGroup) {
        if (features.IsCarAmountOverride()) {
            config.MaxObjectsAmount = features.MaxCarAmount();
            config.PreferredObjectsAmount = features.PreferCarAmount();
        }
        return MakeShared<CarDynamicObjectGroup>(_carTrafficService, _cityCrowdService, &config, _gridCellProvider,
                                                 _dayNightCycle);
    }
    throw NotImplementedError("Can't spawn dynamic group with ID " + config.Id.Text());
}

}  // namespace game
