// What the windows still owe. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Command.h"
#include "engine/ui/UiTransform.h"

namespace engine {

Rect UiTransform::LocalRect() const { Unwritten("UiTransform::LocalRect"); }
SceneObject* SceneObject::CreateCanvas(std::string) { Unwritten("SceneObject::CreateCanvas"); }

}  // namespace engine
