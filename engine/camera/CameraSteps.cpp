// Steps of play scripts for cameras.
#include "engine/loop/Task.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

Ref<Camera> s_camera;  // set by the script, overrides all others

Task<> LookFrom(ScriptArguments arguments) {
    if (arguments.Count() == 0) {
        if (s_camera != nullptr) s_camera->Object().Destroy();
        co_return;
    }
    const Vector3 from{arguments.Number(0), arguments.Number(1), arguments.Number(2)};
    const Vector3 at{arguments.Number(3), arguments.Number(4), arguments.Number(5)};
    if (s_camera == nullptr) {
        SceneObject* object = SceneObject::Create("ScriptCamera");
        object->KeepAcrossScenes();
        s_camera = object->Add<Camera>();
        s_camera->Order = 1000;
        s_camera->Far = 1500;
    }
    s_camera->Hour = arguments.Number(6, -1);
    s_camera->GetTransform().SetPosition(from);
    s_camera->GetTransform().SetForward(at - from);
    co_return;
}

const ScriptStep s_lookFrom{"lookFrom", "[X Y Z AT_X AT_Y AT_Z [HOUR_WITHOUT_FOG]]",
                            "looks from the first point to the second one, through a camera of the script's own; "
                            "without points, through the player's camera again",
                            &LookFrom};

}  // namespace
}  // namespace engine
