#include "game/city/traffic/CarCrimeViewController.h"

#include "engine/audio/AudioSource.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/seats/VehicleSeatSystem.h"

namespace game {

DESCRIBE(CarCrimeViewController, CrimeAroundViewSet)
DESCRIBE(CarLightBar, Lamps, FlashTime, Siren)

void CarCrimeViewController::SetCrimeStatus(bool hasCrime) {
    for (const Ref<SceneObject>& object : CrimeAroundViewSet) {
        if (object) object->SetActive(hasCrime);
    }
}

void CarLightBar::OnUpdate() {
    const auto lit = static_cast<std::size_t>(Clock::Time() / FlashTime) % std::max<std::size_t>(Lamps.size(), 1);
    for (std::size_t i = 0; i < Lamps.size(); ++i) {
        if (Lamps[i] && Lamps[i]->IsActive() != (i == lit)) Lamps[i]->SetActive(i == lit);
    }
    if (!Siren) return;
    if (!_seats) _seats = Object().GetInParents<VehicleSeatSystem>();
    const bool isHeard = _seats && _seats->HasDriver() && !_seats->Driver()->State()->IsDead();
    if (isHeard == Siren->IsPlaying()) return;
    if (isHeard) {
        Siren->Play();
    } else {
        Siren->Stop();
    }
}

}  // namespace game
