/*
 * Declares a debugging component that reads crimes from a repository and colours them by type. The
 * colours have defaults here and are listed for the engine as described fields.
 */
#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/minds/sensors/CrimeType.h"

namespace game {
using namespace engine;

class ICrimeRepository;

struct CrimeDebugColor {
    CrimeType Type = CrimeType::None;  // flags: applies to each of them
    engine::Color Color;

    DESCRIBED(CrimeDebugColor)
};

/// Shows developers where crimes are noticed: a ring around each, as large as its reach.
class CrimeMapDrawer : public Component {
public:
    void Construct(ICrimeRepository* crimeRepository) { _crimeRepository = crimeRepository; }

protected:
    void OnLateUpdate() override;

private:
    Color ColorOf(CrimeType type) const;

    Color defaultColor{1, 1, 1, 1};
    // Searched from the top; an entry fits only if it covers all flags of a crime. One with both
    // ShowGun and Shoot spans two entries, fits neither and gets defaultColor.
    std::vector<CrimeDebugColor> drawColors{
        {CrimeType::ShowGun | CrimeType::AimToNPC, {1, 0.9f, 0.3f, 1}},
        {CrimeType::Shoot | CrimeType::ShootTrajectory, {1, 0.6f, 0.2f, 1}},
        {CrimeType::HitNPC | CrimeType::HitByCarNPC | CrimeType::ShootToNPC, {1, 0.3f, 0.3f, 1}},
        {CrimeType::KillNPC | CrimeType::KillByCarNPC | CrimeType::Explosion, {0.9f, 0, 0.5f, 1}},
        {CrimeType::CarTheft, {0.3f, 0.7f, 1, 1}}};
    // Not owned, and null until Construct is called.
    ICrimeRepository* _crimeRepository = nullptr;

    DESCRIBED(CrimeMapDrawer)
};

}  // namespace game
