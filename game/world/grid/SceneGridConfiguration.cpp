/*
 * Binds the configuration to its interfaces and answers from the SceneGridConfig that the provider
 * returns.
 */
#include "game/world/grid/SceneGridConfiguration.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/world/grid/SceneGridConfig.h"

namespace game {

BINDING(SceneGridConfiguration) { builder.BindInterfacesTo<SceneGridConfiguration>(); }

// The result of Get is dereferenced at once, so the config has to be available by the time this
// object is constructed.
SceneGridConfiguration::SceneGridConfiguration(IConfigProviderService* configProviderService)
    : _config(*AssertUtils::NotNull(configProviderService, "configProviderService").Get<SceneGridConfig>()) {}

float SceneGridConfiguration::CellSize() const { return _config.CellSize; }
bool SceneGridConfiguration::ShufflePerimeterCells() const { return _config.ShufflePerimeterCells; }

}  // namespace game
