#include "game/units/shelters/ShelterSetBoxArea.h"

#include "engine/scene/SceneObject.h"
#include "game/units/shelters/AbstractShelterAreaActivator.h"
#include "game/units/shelters/ShelterController.h"

namespace game {

DESCRIBE(ShelterSetBoxArea, ShelterAreaActivator, Shelters)

std::vector<IShelter*> ShelterSetBoxArea::ShelterSet() const {
    std::vector<IShelter*> set;
    for (const Ref<ShelterController>& shelter : Shelters) {
        if (shelter) set.push_back(shelter.Get());
    }
    return set;
}
Vector3 ShelterSetBoxArea::Position() const { return GetTransform().Position(); }

void ShelterSetBoxArea::OnCreated() {
    if (!Shelters.empty()) return;
    for (ShelterController* shelter : Object().GetAllInChildren<ShelterController>(true))
        Shelters.emplace_back(shelter);
}

void ShelterSetBoxArea::OnEnabled() {
    SetActiveShelters(!ShelterAreaActivator || ShelterAreaActivator->IsActive());
    if (ShelterAreaActivator) {
        _activation = ShelterAreaActivator->OnSetActiveState().Subscribe({this, &ShelterSetBoxArea::SetActiveShelters});
    }
}
void ShelterSetBoxArea::OnDisabled() {
    _activation.End();
    SetActiveShelters(false);
}

void ShelterSetBoxArea::SetActiveShelters(bool state) {
    for (const Ref<ShelterController>& shelter : Shelters) {
        if (shelter) shelter->State().SetActive(state);
    }
}

}  // namespace game
