#include "game/activities/safehouse/SafeHouseLocationController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "engine/ui/WorldText.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {

DESCRIBE(DropCashShape, Positions)
DESCRIBE(DropCashConfig, GameObjectAssetId, DropCashShape)
DESCRIBE(SafeHouseLocationController, safeCashText, dropCashConfig)

void SafeHouseLocationController::Construct(ICashViewService* cashViewService, IAssetDatabase* assetDatabase,
                                            IGameObjectFactory* gameObjectFactory,
                                            IViewNavigationTrackingService* viewNavigationTrackingService,
                                            ISafeHouseCheatOptions* safeHouseCheatOptions) {
    _cashViewService = cashViewService;
    _assetDatabase = assetDatabase;
    _gameObjectFactory = gameObjectFactory;
    _viewNavigationTrackingService = viewNavigationTrackingService;
    _safeHouseCheatOptions = safeHouseCheatOptions;
    _dropCashRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _disposables.Add(
        _cashViewService->SafeCash().Subscribe({this, [this](const int& amount) { OnSafeCashChanged(amount); }}));
}
void SafeHouseLocationController::OnDestroyed() {
    _disposables.Clear();
    if (_dropCashRoutine != nullptr) _dropCashRoutine->Recycle();
    _dropCashRoutine = nullptr;
}

void SafeHouseLocationController::OnSafeCashChanged(int amount) {
    std::string text = Format("{0:N0}", amount);
    std::replace(text.begin(), text.end(), ',', '.');
    if (safeCashText) safeCashText->SetText("$ " + text);
    _dropCashRoutine->Start(DropCashRoutine(amount));
}

Routine SafeHouseLocationController::DropCashRoutine(int amount) {
    while (IsPlayerInMenu()) co_await NextFrame{};
    for (const Ref<SceneObject>& cash : _droppedCash) {
        if (cash) _gameObjectFactory->Destroy(cash.Get());
    }
    _droppedCash.clear();
    const SceneObject& cash = _assetDatabase->GetGameObject(dropCashConfig.GameObjectAssetId);
    const std::vector<Ref<Transform>>& places = dropCashConfig.DropCashShape.Positions;
    const int target = places.empty() ? 0 : GetDropAmount(amount);
    while (static_cast<int>(_droppedCash.size()) < target) {
        const std::size_t wave = std::min(places.size(), static_cast<std::size_t>(target) - _droppedCash.size());
        for (std::size_t i = 0; i < wave; ++i) {
            _droppedCash.emplace_back(
                _gameObjectFactory->Instantiate(cash, places[i]->Position(), places[i]->Rotation(), &GetTransform()));
        }
        co_await Seconds{_safeHouseCheatOptions->DropCashNextShapeDelay()};
    }
}

bool SafeHouseLocationController::IsPlayerInMenu() const { return _viewNavigationTrackingService->IsInWindow(); }
int SafeHouseLocationController::GetDropAmount(int amount) const {
    const float bundles =
        static_cast<float>(amount) / static_cast<float>(_safeHouseCheatOptions->OneDropPerSaveCashAmount());
    return std::min(static_cast<int>(std::ceil(bundles)), _safeHouseCheatOptions->DropCashMaxAmount());
}

}  // namespace game
