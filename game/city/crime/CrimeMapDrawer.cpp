/*
 * Draws two discs for each crime in the repository after the frame's updates, one small and one as
 * wide as the crime's reach, in the colour of its type.
 */
#include "game/city/crime/CrimeMapDrawer.h"

#include "engine/render/DebugDraw.h"
#include "game/city/crime/ICrime.h"
#include "game/units/minds/sensors/ICrimeRepository.h"

namespace game {

DESCRIBE(CrimeDebugColor, Type, Color)
DESCRIBE(CrimeMapDrawer, defaultColor, drawColors)

Color CrimeMapDrawer::ColorOf(CrimeType type) const {
    for (const CrimeDebugColor& each : drawColors) {
        if ((type & ~each.Type) == CrimeType::None) return each.Color;
    }
    return defaultColor;
}

void CrimeMapDrawer::OnLateUpdate() {
    constexpr Vector3 Up{0, 1, 0};
    constexpr float Middle = 0.4f;  // m
    // Does nothing until Construct has supplied a repository, or while debug drawing is off.
    if (_crimeRepository == nullptr || !DebugDraw::IsOn()) return;
    for (const ICrime* crime : _crimeRepository->Crimes()) {
        const Color color = ColorOf(crime->Type());
        for (const float radius : {Middle, crime->RadiusOfInfluenceArea()}) {
            DebugDraw::Disc(crime->SourcePosition() + Up, radius, Up, color);
        }
    }
}

}  // namespace game
