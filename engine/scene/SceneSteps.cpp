// What play scripts do with scenes.
#include "engine/program/Script.h"
#include "engine/scene/SceneLoading.h"

namespace engine {
namespace {

Task<> LoadScene(ScriptArguments arguments) { return SceneLoading::Show(arguments.Text(0)); }

const ScriptStep s_scene{"scene", "NAME", "loads a scene", &LoadScene};

}  // namespace
}  // namespace engine
