#pragma once
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Ids.h"

namespace engine {
class Transform;
class WorldText;
}  // namespace engine

namespace game {
using namespace engine;

class IAssetDatabase;
class ICashViewService;
class ICoroutineContainer;
class IGameObjectFactory;
class ISafeHouseCheatOptions;
class IViewNavigationTrackingService;

struct DropCashShape {
    std::vector<Ref<Transform>> Positions;  // where one wave of cash bundles appears

    DESCRIBED(DropCashShape)
};
struct DropCashConfig {
    game::GameObjectAssetId GameObjectAssetId;
    game::DropCashShape DropCashShape;

    DESCRIBED(DropCashConfig)
};

/// Shows how much is in the safe: as a number, and as a heap that grows wave by wave.
class SafeHouseLocationController : public Component {
public:
    void Construct(ICashViewService* cashViewService, IAssetDatabase* assetDatabase,
                   IGameObjectFactory* gameObjectFactory, IViewNavigationTrackingService* viewNavigationTrackingService,
                   ISafeHouseCheatOptions* safeHouseCheatOptions);

protected:
    void OnDestroyed() override;

private:
    void OnSafeCashChanged(int amount);
    Routine DropCashRoutine(int amount);
    bool IsPlayerInMenu() const;
    int GetDropAmount(int amount) const;

    Ref<WorldText> safeCashText;
    DropCashConfig dropCashConfig;

    ICashViewService* _cashViewService = nullptr;
    IAssetDatabase* _assetDatabase = nullptr;
    IGameObjectFactory* _gameObjectFactory = nullptr;
    IViewNavigationTrackingService* _viewNavigationTrackingService = nullptr;
    ISafeHouseCheatOptions* _safeHouseCheatOptions = nullptr;
    ICoroutineContainer* _dropCashRoutine = nullptr;
    Subscriptions _disposables;
    std::vector<Ref<SceneObject>> _droppedCash;

    DESCRIBED(SafeHouseLocationController)
};

}  // namespace game
