#include "game/Features/SceneGrid/SceneGridConfiguration.h"

#include "game/Features/SceneGrid/SceneGridConfig.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(SceneGridConfiguration) { builder.BindInterfacesTo<SceneGridConfiguration>(); }

SceneGridConfiguration::SceneGridConfiguration(IConfigProviderService* configProviderService)
    : _config(*AssertUtils::NotNull(configProviderService, "configProviderService").Get<SceneGridConfig>()) {}

float SceneGridConfiguration::CellSize() const { return _config.CellSize; }
bool SceneGridConfiguration::ShufflePerimeterCells() const { return _config.ShufflePerimeterCells; }

}  // namespace game
