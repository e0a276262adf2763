/*
 * Switches groups of renderers on or off when a rendering option changes, with buildings and props
 * each following an event of their own.
 */
#include "game/performance/MeshRenderDisabler.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/settings/IRenderingCheatOptions.h"

namespace game {

void MeshRenderDisabler::SetMeshRendererState(bool enable) {
    for (const Ref<Renderer>& renderer : _meshRenderers) {
        if (renderer) renderer->SetEnabled(enable);
    }
    // A filled list replaces the search below, even if all its renderers are gone. Without a list
    // the children are looked up at each switch, so ones added later are included.
    if (!_meshRenderers.empty()) return;
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>(true)) renderer->SetEnabled(enable);
}

void BuildingMeshRenderDisabler::Construct(IRenderingCheatOptions* renderingCheatOptions) {
    Follow(renderingCheatOptions->SetBuildingRenderingState());
}
void PropsMeshRenderDisabler::Construct(IRenderingCheatOptions* renderingCheatOptions) {
    Follow(renderingCheatOptions->SetPropsRenderingState());
}

DESCRIBE(MeshRenderDisabler, _meshRenderers)
DESCRIBE_DERIVED(BuildingMeshRenderDisabler, MeshRenderDisabler)
DESCRIBE_DERIVED(PropsMeshRenderDisabler, MeshRenderDisabler)

}  // namespace game
