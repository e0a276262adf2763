#include "engine/camera/SpareCamera.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(SpareCamera)

void SpareCamera::OnCreated() {
    const Camera* main = Camera::Main();
    if (main != nullptr && &main->Object() != &Object()) Object().Destroy();
}

}  // namespace engine
