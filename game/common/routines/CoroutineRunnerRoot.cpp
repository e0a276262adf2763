#include "game/common/routines/CoroutineRunnerRoot.h"

#include <memory>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/common/routines/CoroutineContainer.h"

namespace game {
namespace {

constexpr int ContainersAtStart = 20;

struct Host {
    Ref<CoroutineRunnerRoot> Instance;
    std::vector<std::unique_ptr<CoroutineContainer>> All;  // including those never returned
    std::vector<CoroutineContainer*> Idle;
};
Host& TheHost() {
    static auto& host = *new Host;  // never destroyed, as containers may be returned during exit
    return host;
}

}  // namespace

const ResetHook CoroutineRunnerRoot::s_reset{[] {
    Host& host = TheHost();
    host.Idle.clear();
    for (auto& container : host.All) {
        container->TakeBack();
        host.Idle.push_back(container.get());
    }
}};

CoroutineRunnerRoot& CoroutineRunnerRoot::Instance() {
    Host& host = TheHost();
    if (!host.Instance) {
        host.Instance = CreateInstance();
        PrewarmContainers(ContainersAtStart - static_cast<int>(host.Idle.size()));
    }
    return *host.Instance;
}

CoroutineRunnerRoot* CoroutineRunnerRoot::CreateInstance() {
    SceneObject* object = SceneObject::Create("CoroutinesRunner");
    object->KeepAcrossScenes();
    return object->Add<CoroutineRunnerRoot>();
}

void CoroutineRunnerRoot::PrewarmContainers(int amount) {
    Host& host = TheHost();
    for (int i = 0; i < amount; ++i) {
        host.All.push_back(std::make_unique<CoroutineContainer>());
        host.All.back()->_isPooled = true;
        host.Idle.push_back(host.All.back().get());
    }
}

bool CoroutineRunnerRoot::IsExist() const { return !IsEnded() && Object().IsActiveInHierarchy(); }

ICoroutineContainer* CoroutineRunnerRoot::GetContainer() {
    Host& host = TheHost();
    if (host.Idle.empty()) PrewarmContainers(1);
    CoroutineContainer* container = host.Idle.back();
    host.Idle.pop_back();
    container->_isPooled = false;
    container->_runner = this;  // its previous host may be gone
    return container;
}

void CoroutineRunnerRoot::ReturnContainer(ICoroutineContainer* container) {
    auto* returned = static_cast<CoroutineContainer*>(container);
    if (!_isActive || returned == nullptr) return;
    if (returned->_isPooled) {
        Log::Warning("A routine container was given back twice");
        return;
    }
    returned->TakeBack();
    TheHost().Idle.push_back(returned);
}

}  // namespace game
