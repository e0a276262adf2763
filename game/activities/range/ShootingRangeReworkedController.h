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

/// Where one target comes from, and where it goes.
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

/// Targets in waves: the next one comes when all of this one were hit.
class ShootingRangeReworkedController : public Component {
public:
    void Construct(IAssetDatabase* assetDatabase, IObjectResolver* objectResolver);
    Event<int>& OnScoreReceived() { return _onScoreReceived; }
    Event<>& OnAllEnemiesKilled() { return _onAllEnemiesKilled; }
    float ReduceImpactValue() const { return reduceImpactValue; }

    void Prepare(bool disableNegativeScore);  // the first wave hides, the music plays
    void Launch();
    void StopMusic();
    Routine Clear();  // one target a frame

    void HitTarget(int score, HitBoxType hitBoxType, Vector3 hitPosition);
    void AddScore(int score, HitBoxType hitBoxType, Vector3 hitPosition);

protected:
    void OnDestroyed() override;

private:
    void CreateShootingTargets();
    void StartShootingTargets();
    void OnTargetDead();

    float reduceImpactValue = 15;  // a target that falls is pushed so many times less
    Ref<AudioSource> audioSource;
    const SceneObject* shotScorePrefab = nullptr;
    std::vector<ShootingTargetReworkedWave> shootingTargetVariantWaveSet;
    Ref<ShootingRangeBarrelSpawner> barrelSpawner;
    IAssetDatabase* _assetDatabase = nullptr;
    IObjectResolver* _objectResolver = nullptr;
    std::vector<Ref<ShootingTargetReworkedView>> _shootingTargetViews;  // of this wave
    Event<int> _onScoreReceived;
    Event<> _onAllEnemiesKilled;
    bool _disableNegativeScore = false;
    bool _isClearing = false;
    std::size_t _currentWaveIndex = 0;
    std::size_t _waveKilledCount = 0;

    DESCRIBED(ShootingRangeReworkedController)
};

}  // namespace game
