#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/units/animator/HitBoxType.h"

namespace engine {
class AudioSource;
class IObjectResolver;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

class IAssetDatabase;
class ShootingRangeBarrelSpawner;
class ShootingTargetReworkedView;

/// Where a target starts, and where it moves to.
struct ShootingTargetReworked {
    Transform* HidePoint = nullptr;
    Transform* TargetPoint = nullptr;
    float SpawnDelay = 0;    // s before it moves
    float MoveDuration = 0;  // s
    const SceneObject* ShootingTargetPrefab = nullptr;

    DESCRIBED(ShootingTargetReworked)
};
struct ShootingTargetReworkedWave {
    std::vector<ShootingTargetReworked> Wave;

    DESCRIBED(ShootingTargetReworkedWave)
};

/// Shows targets in waves: the next one starts when all targets have been hit.
class ShootingRangeReworkedController : public Component {
public:
    void Construct(IAssetDatabase* assetDatabase, IObjectResolver* objectResolver);
    Event<int>& OnScoreReceived() { return _onScoreReceived; }
    Event<>& OnAllEnemiesKilled() { return _onAllEnemiesKilled; }
    float ReduceImpactValue() const { return reduceImpactValue; }

    void Prepare(bool disableNegativeScore);  // the first wave is still hidden, the music plays
    void Launch();
    void StopMusic();
    Routine Clear();  // one target per frame

    void HitTarget(int score, HitBoxType hitBoxType, Vector3 hitPosition);
    void AddScore(int score, HitBoxType hitBoxType, Vector3 hitPosition);

protected:
    void OnDestroyed() override;

private:
    void CreateShootingTargets();
    void StartShootingTargets();
    void OnTargetDead();

    float reduceImpactValue = 15;  // divides the push on a falling target
    Ref<AudioSource> audioSource;
    const SceneObject* shotScorePrefab = nullptr;
    std::vector<ShootingTargetReworkedWave> shootingTargetVariantWaveSet;
    Ref<ShootingRangeBarrelSpawner> barrelSpawner;
    IAssetDatabase* _assetDatabase = nullptr;
    IObjectResolver* _objectResolver = nullptr;
    std::vector<Ref<ShootingTargetReworkedView>> _shootingTargetViews;  // of the current wave
    Event<int> _onScoreReceived;
    Event<> _onAllEnemiesKilled;
    bool _disableNegativeScore = false;
    bool _isClearing = false;
    std::size_t _currentWaveIndex = 0;
    std::size_t _waveKilledCount = 0;

    DESCRIBED(ShootingRangeReworkedController)
};

}  // namespace game
