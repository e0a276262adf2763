#include "game/Features/World/ChunkChildren/PoolablePropsGroup.h"

#include "game/Utility/Pool/IAsyncPool.h"

namespace game {

DESCRIBE(MeshRendererData, lightmapIndex, lightmapScaleOffset, scaleInLightmap)
DESCRIBE(PropsData, position, rotation, scale, rendererData)
DESCRIBE(PropsTemplate, propsAssetId, transformDataSet)
DESCRIBE(PoolablePropsGroup, loadFromLodLevel, propsTemplateSet)

}  // namespace game
