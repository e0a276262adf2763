#pragma once
#include <array>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IPoolable;

struct MeshRendererData {
    int lightmapIndex = -1;
    std::array<float, 4> lightmapScaleOffset{1, 1, 0, 0};
    float scaleInLightmap = 1;

    DESCRIBED(MeshRendererData)
};
/// The placement of one prop.
struct PropsData {
    Vector3 position{0};  // in the world
    Vector3 rotation{0};  // degrees, 0 to 360
    Vector3 scale{1};
    std::vector<MeshRendererData> rendererData;  // in the order of the prop's renderers

    DESCRIBED(PropsData)
};
/// All props of one kind.
struct PropsTemplate {
    GameObjectAssetId propsAssetId;
    std::vector<PropsData> transformDataSet;

    DESCRIBED(PropsTemplate)
};
/// Props that appear together.
struct PoolablePropsGroup {
    int loadFromLodLevel = 0;  // shown at this level of their chunk and at all more detailed ones
    std::vector<PropsTemplate> propsTemplateSet;

    std::vector<Ref<IPoolable>> ActiveProps;
    bool IsLoaded = false;  // all of them

    DESCRIBED(PoolablePropsGroup)
};

}  // namespace game
