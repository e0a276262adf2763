#include "game/Features/DynamicObjects/DynamicObjectsGroupFactory.h"

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/Features/DynamicObjects/DynamicObjectGroups.h"
#include "game/Features/NightButterfly/NightButterflyConfiguration.h"
#include "game/Features/SceneGrid/ISceneGrid.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/DynamicObjectsConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/IGameFeaturesConfiguration.h"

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
    throw NotImplementedError("Can't spawn dynamic group with ID " + std::string(config.Id.Value().value_or("")));
}

}  // namespace game
