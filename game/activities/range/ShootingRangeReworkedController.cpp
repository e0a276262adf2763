#include "game/activities/range/ShootingRangeReworkedController.h"

#include "engine/audio/AudioSource.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/range/ShootingRangeBarrelSpawner.h"
#include "game/activities/range/ShootingRangeCopies.h"
#include "game/activities/range/ShootingTargetReworkedView.h"
#include "game/activities/range/ShotScore.h"

namespace game {

DESCRIBE(ShootingTargetReworked, HidePoint, TargetPoint, SpawnDelay, MoveDuration, ShootingTargetPrefab)
DESCRIBE(ShootingTargetReworkedWave, Wave)
DESCRIBE(ShootingRangeReworkedController, reduceImpactValue, audioSource, shotScorePrefab, shootingTargetVariantWaveSet,
         barrelSpawner)

void ShootingRangeReworkedController::Construct(IAssetDatabase* assetDatabase, IObjectResolver* objectResolver) {
    _assetDatabase = assetDatabase;
    _objectResolver = objectResolver;
}

void ShootingRangeReworkedController::Prepare(bool disableNegativeScore) {
    _shootingTargetViews.clear();
    _disableNegativeScore = disableNegativeScore;
    _currentWaveIndex = 0;
    CreateShootingTargets();
    if (audioSource) audioSource->Play();
    _isClearing = false;
}

void ShootingRangeReworkedController::CreateShootingTargets() {
    if (_currentWaveIndex >= shootingTargetVariantWaveSet.size()) return;
    for (const ShootingTargetReworked& target : shootingTargetVariantWaveSet[_currentWaveIndex].Wave) {
        SceneObject* object = ShootingRangeCopies::Make(*_objectResolver, *target.ShootingTargetPrefab);
        object->GetTransform().SetPosition(target.HidePoint->Position());
        auto* view = object->Get<ShootingTargetReworkedView>();
        view->Initialize(this, &target, _assetDatabase);
        view->OnTargetDestroyed().Add({this, &ShootingRangeReworkedController::OnTargetDead});
        _shootingTargetViews.emplace_back(view);
    }
}

void ShootingRangeReworkedController::StartShootingTargets() {
    for (const Ref<ShootingTargetReworkedView>& view : _shootingTargetViews) view->StartLoop();
}

void ShootingRangeReworkedController::Launch() {
    StartShootingTargets();
    if (barrelSpawner) barrelSpawner->StartSpawn();
}

/// The targets aren't part of the range's own scene, so they must be removed separately.
void ShootingRangeReworkedController::OnDestroyed() {
    for (const Ref<ShootingTargetReworkedView>& view : _shootingTargetViews) {
        if (view) view->Clear();
    }
}

void ShootingRangeReworkedController::StopMusic() {
    if (barrelSpawner) barrelSpawner->StopSpawn();
    if (audioSource) audioSource->Stop();
}

void ShootingRangeReworkedController::HitTarget(int score, HitBoxType hitBoxType, Vector3 hitPosition) {
    if (!_isClearing) AddScore(score, hitBoxType, hitPosition);
}

void ShootingRangeReworkedController::AddScore(int score, HitBoxType hitBoxType, Vector3 hitPosition) {
    constexpr Color Red{1, 0, 0, 1}, Yellow{1, 0.92156863f, 0.015686275f, 1}, White;
    const Color color = score < 0 ? Red : hitBoxType == HitBoxType::Head ? Yellow : White;
    if (_disableNegativeScore && score < 0) score = 0;
    _onScoreReceived(score);
    SceneObject* text = ShootingRangeCopies::Make(*_objectResolver, *shotScorePrefab);
    text->GetTransform().SetPosition(hitPosition);
    auto* shotScore = text->Get<ShotScore>();
    shotScore->SetScore(std::to_string(score));
    shotScore->SetScoreTextColor(color);
    shotScore->Launch();
}

void ShootingRangeReworkedController::OnTargetDead() {
    if (_isClearing || ++_waveKilledCount < shootingTargetVariantWaveSet[_currentWaveIndex].Wave.size()) return;
    _waveKilledCount = 0;
    if (++_currentWaveIndex >= shootingTargetVariantWaveSet.size()) {
        _onAllEnemiesKilled();
        return;
    }
    for (const Ref<ShootingTargetReworkedView>& view : _shootingTargetViews) view->Clear();
    _shootingTargetViews.clear();
    CreateShootingTargets();
    StartShootingTargets();
}

Routine ShootingRangeReworkedController::Clear() {
    _isClearing = true;
    while (!_shootingTargetViews.empty()) {
        if (_shootingTargetViews.front()) _shootingTargetViews.front()->Clear();
        _shootingTargetViews.erase(_shootingTargetViews.begin());
        co_await NextFrame{};
    }
}

}  // namespace game
