#include "game/common/scene/SceneLoader.h"

#include "engine/scene/SceneLoading.h"
#include "game/common/Binding.h"
#include "game/common/RuntimeUtility.h"
#include "game/common/SignalBus.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/common/signals/Signals.h"

namespace game {

BINDING(SceneLoader) { builder.BindInterfacesTo<SceneLoader>(); }

Task<> SceneLoader::Load(std::string name, bool reloadCurrentScene) {
    if (Scene::Active().Name() == name && !reloadCurrentScene) co_return;
    TechFunnelLogger::WriteEventOnes("LoadScene.Begin");
    _signalBus->Fire(BeginLoadSceneSignal{name});
    std::shared_ptr<SceneLoading> loading = SceneLoading::Start(name, SceneMode::Single, _objectResolver);
    co_await loading->Done();
    TechFunnelLogger::WriteEventOnes("LoadScene.End");
    _signalBus->Fire(SceneLoadedSignal{name});
}

Task<std::vector<Ref<SceneObject>>> SceneLoader::LoadAdditive(std::string name, bool injectDependencies) {
    std::shared_ptr<SceneLoading> loading =
        SceneLoading::Start(name, SceneMode::Additive, injectDependencies ? _objectResolver : nullptr);
    Scene* scene = co_await loading->Done();
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : scene->Roots()) roots.emplace_back(root);
    co_return roots;
}

Task<> SceneLoader::Unload(std::string name) {
    co_await SceneLoading::Unload(name);
    co_await ResourcesUtility::UnloadUnusedAssets();
}

}  // namespace game
