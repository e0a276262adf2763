// What the scene still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"

namespace engine {

SceneObject* SceneObject::CreateCanvas(std::string) { Unwritten("SceneObject::CreateCanvas"); }
SceneObject* SceneObject::Clone(const SceneObject&, Transform*, bool) { Unwritten("SceneObject::Clone"); }

}  // namespace engine
