/*
 * Lists the described fields of the placement structs; the running state of a group, ActiveProps
 * and IsLoaded, is left out.
 */
#include "game/world/streaming/PoolablePropsGroup.h"

#include "game/common/pools/IAsyncPool.h"

namespace game {

DESCRIBE(MeshRendererData, lightmapIndex, lightmapScaleOffset, scaleInLightmap)
DESCRIBE(PropsData, position, rotation, scale, rendererData)
DESCRIBE(PropsTemplate, propsAssetId, transformDataSet)
DESCRIBE(PoolablePropsGroup, loadFromLodLevel, propsTemplateSet)

}  // namespace game
