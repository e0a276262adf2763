#pragma once
#include <array>
#include <limits>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/vehicles/simulation/GroundDetection.h"

namespace engine {
class AudioSource;
}

namespace game {

class VehicleController;

enum class GlassShardsType { None, Easy, Medium, Hard };
DESCRIBE_ENUM(GlassShardsType, None, Easy, Medium, Hard)

/// What is heard of wheels on a kind of ground.
struct GroundSound {
    game::GroundType GroundType = game::GroundType::Default;
    AudioClip IdleGroundClip, SlipGroundClip;

    DESCRIBED(GroundSound)
};
/// What is heard when a thing of these layers is hit so hard: from the first number on, below the second.
struct ColissionEvent {
    engine::AudioClip AudioClip;
    std::uint32_t CollisionMask = 0;
    float MinMagnitudeCollision = 0;  // m/s
    float MaxMagnitudeCollision = std::numeric_limits<float>::infinity();

    DESCRIBED(ColissionEvent)
};

/// What is heard of a vehicle: knocks of its springs, tyres, crashes, scraping. Stands below it; the vehicle calls it.
class VehicleSFX : public Component {
public:
    float LowSuspensionForce = 0.2f, MediumSuspensionForce = 0.4f, HighSuspensionForce = 0.6f;
    AudioClip LowSuspensionClip, MediumSuspensionClip, HighSuspensionClip;
    float MinTimeBetweenSuspensionSounds = 0.2f;  // s, of one of them
    float SlipValueForPlaySlipClip = 1;
    Ref<AudioSource> WheelsEffectSourceRef;  // what sources of tyres are copied from
    std::vector<GroundSound> GroundSounds;
    float MinTimeBetweenCollisions = 0.1f;  // s
    float DefaultMagnitudeDivider = 20;     // m/s of the loudest crash
    AudioClip DefaultCollisionClip;
    std::vector<ColissionEvent> CollisionEvents;
    Ref<AudioSource> FrictionEffectSourceRef;  // what sources of scraping are copied from
    float PlayFrictionTime = 0.5f;             // s after the last touch
    AudioClip DefaultFrictionClip;
    std::vector<ColissionEvent> FrictionEvents;
    AudioClip EasyShardsClip, MediumShardsClip, HardShardsClip;
    Ref<AudioSource> OtherEffectsSource;  // everything that sounds once

    VehicleController* Vehicle();  // nullptr: none above it
    virtual void UpdateView();
    void UpdatePhysics(float fixedDeltaTime);
    void PlayCollisionSound(VehicleController* vehicle, const Contact& collision);
    void PlayCollisionStayAction(VehicleController* vehicle, const Contact& collision);
    /// The player hears from where the vehicle is, and no longer does.
    void AddStudioListiner();
    void RemoveStudioListiner();
    void PlayGlassShards(GlassShardsType shardsType, Vector3 position);

protected:
    void OnStart() override;
    void OnDestroyed() override;
    static bool IsUsable(const Ref<AudioSource>& source);
    /// Once, where the vehicle's other sounds come from; nothing happens for a missing clip.
    void PlayOnce(const AudioClip& clip, float volume = 1);

private:
    struct WheelSound {
        const GroundSound* Clips;
        Ref<AudioSource> Source;
        float Slip = 0;  // the most of its wheels in this frame
        int WheelsCount = 0;
    };
    struct FrictionSound {
        Ref<AudioSource> Source;
        float LastFrictionTime = 0;
    };
    AudioSource* AddSource(const AudioSource& like) const;
    void Silence();
    void KnockOfSprings();
    void UpdateWheels();
    void UpdateFriction();
    const AudioClip& Choose(const std::vector<ColissionEvent>& events, const AudioClip& otherwise, const Contact& with,
                            float strength, float& divider) const;

    Ref<VehicleController> _vehicle;
    bool _hasSuspensionClip = false;
    bool _hasWheelSounds = false, _hasFrictionSounds = false;
    OrderedMap<GroundType, WheelSound> _wheelSounds;
    OrderedMap<AudioClip, FrictionSound> _frictionSounds;
    float _lastCollisionTime = 0;
    std::array<float, 3> _lastKnockTimes{-1, -1, -1};       // game time, low to high; below 0: never
    std::array<float, 4> _lastShardsTimes{-1, -1, -1, -1};  // real time

    DESCRIBED(VehicleSFX)
};

}  // namespace game
