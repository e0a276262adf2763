// Steps of play scripts for scenes.
#include "engine/base/Errors.h"
#include "engine/program/Script.h"
#include "engine/scene/SceneLoading.h"

namespace engine {
namespace {

/// The game's own services would be removed together with their scene.
Task<> LoadScene(ScriptArguments arguments) {
    if (!Script::IsAlone()) {
        throw InvalidOperationError("The game is running: use travel, or start the script with the word alone");
    }
    return SceneLoading::Show(arguments.Text(0));
}

const ScriptStep s_scene{"scene", "NAME", "loads a scene, in scripts that start with the step \"alone\"", &LoadScene};

}  // namespace
}  // namespace engine
