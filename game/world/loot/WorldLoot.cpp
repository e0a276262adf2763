/*
 * Flies a thrown piece back to its source and finds the particle pool for a resource. OnThrow
 * stores the source and starts FlyBack, which rests, follows TargetPosition frame by frame and
 * ends in Release.
 */
#include "game/world/loot/WorldLoot.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/core/Resources.h"

namespace game {

DESCRIBE_DERIVED(WorldLoot, Throwable, targetOffset, cycleDuration, targetVerticalOffset)
DESCRIBE(ResourceLootParticle, resource, key)
DESCRIBE(WorldLootParticlesConfig, settings)

void WorldLoot::OnThrow(Transform* source) {
    _target = source;
    if (Object().IsActiveInHierarchy()) StartRoutine(FlyBack());
}

Vector3 WorldLoot::TargetPosition() const {
    if (!_target) return Vector3{0};
    return _target->Position() + targetOffset + Vector3{0, targetVerticalOffset * _target->LocalScale().y, 0};
}

Routine WorldLoot::FlyBack() {
    constexpr float Near = 0.3f;  // m
    co_await Seconds{cycleDuration.x};
    // A flight time of zero skips the loop, so the division below never sees it.
    for (float time = 0; time < cycleDuration.y; time += Clock::Delta()) {
        const Vector3 target = TargetPosition();
        // Starts from the current position, not the first one, so the piece speeds up: 0.4 s into
        // a flight of 0.8 s, one step covers half the remaining gap.
        GetTransform().SetPosition(Lerp(GetTransform().Position(), target, time / cycleDuration.y));
        if (Distance(GetTransform().Position(), target) <= Near) break;
        co_await NextFrame{};
    }
    Release();
}

void WorldLoot::Release() {
    if (!Object().IsActiveInHierarchy()) return;
    StopRoutines();
    Throwable::Release();
}

// The first match wins. The reference points into settings or to a static empty string.
const std::string& WorldLootParticlesConfig::GetResourceParticleKey(const IResource& wanted) const {
    static const std::string s_none;
    const auto found = std::find_if(settings.begin(), settings.end(),
                                    [&](const auto& entry) { return entry.resource->IsMatch(wanted); });
    return found == settings.end() ? s_none : found->key;
}

}  // namespace game
