// What play scripts do with scenes.
#include "engine/program/Script.h"
#include "engine/scene/SceneLoading.h"

namespace engine {
namespace {

Task<> LoadScene(ScriptArguments arguments) {
    const std::shared_ptr<SceneLoading> loading = SceneLoading::Start(arguments.Text(0), SceneMode::Single);
    co_await loading->Done();
}

const ScriptStep s_scene{"scene", "NAME", "loads a scene", &LoadScene};

}  // namespace
}  // namespace engine
