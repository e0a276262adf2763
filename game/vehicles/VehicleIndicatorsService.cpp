#include "game/vehicles/VehicleIndicatorsService.h"

#include "engine/scene/Templates.h"
#include "game/common/Binding.h"
#include "game/common/TransformUtility.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/VehicleSettings.h"

namespace game {

DESCRIBE(VehicleWorldSpaceIndicator, lockYRotation, effectTransform)
BINDING(VehicleIndicatorsService) { builder.BindInterfacesTo<VehicleIndicatorsService>(); }

void VehicleWorldSpaceIndicator::SetActive(bool isActive) { Object().SetActive(isActive); }
void VehicleWorldSpaceIndicator::SetLocalPosition(Vector3 localPosition) {
    GetTransform().SetLocalPosition(localPosition);
    GetTransform().SetLocalRotation({1, 0, 0, 0});
}
void VehicleWorldSpaceIndicator::SetScale(Vector3 scale) {
    if (effectTransform) effectTransform->SetLocalScale(scale);
}
void VehicleWorldSpaceIndicator::OnLateUpdate() {
    if (lockYRotation) GetTransform().SetRotation({1, 0, 0, 0});
}

VehicleWorldSpaceIndicator* VehicleIndicatorsService::Take(Transform* anchor) {
    while (!_indicatorsPool.empty()) {
        const Ref<VehicleWorldSpaceIndicator> last = _indicatorsPool.back();
        _indicatorsPool.pop_back();
        if (last) return last.Get();
    }
    return Templates::Make(*_configuration->VehicleWorldSpaceIndicatorPrefab(), Vector3{0}, {1, 0, 0, 0}, anchor)
        ->Get<VehicleWorldSpaceIndicator>();
}

void VehicleIndicatorsService::SpawnWorldSpaceIndicator(IVehicle* vehicle, Vector3 scale) {
    Ref<VehicleWorldSpaceIndicator>& indicator = _worldSpaceIndicators[vehicle];
    if (indicator) return;
    indicator = Take(vehicle->IndicatorAnchor());
    indicator->GetTransform().SetParent(vehicle->IndicatorAnchor());
    indicator->SetLocalPosition({0, _configuration->IndicatorOffset(), 0});
    indicator->SetScale(scale);
    indicator->SetActive(true);
}
void VehicleIndicatorsService::DestroyWorldSpaceIndicator(IVehicle* vehicle) {
    const auto known = _worldSpaceIndicators.find(vehicle);
    if (known == _worldSpaceIndicators.end()) return;
    const Ref<VehicleWorldSpaceIndicator> indicator = known->second;
    _worldSpaceIndicators.erase(known);
    if (!indicator) return;
    TransformUtility::Unparent(indicator->GetTransform());
    indicator->SetActive(false);
    _indicatorsPool.push_back(indicator);
}

}  // namespace game
