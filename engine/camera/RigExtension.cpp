#include "engine/camera/RigExtension.h"

#include "engine/camera/RigCamera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

RigCamera* RigExtension::Camera() const { return Object().Get<RigCamera>(); }

}  // namespace engine
