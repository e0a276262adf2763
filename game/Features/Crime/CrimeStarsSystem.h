#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "game/Features/Crime/ICrimeStarsSystem.h"

namespace game {

class ICoroutineContainer;
class ICrimeRepository;
class ICrimeStarsConfigurations;
class INpcAggroStatusProvider;

class CrimeDetectionResolver final : public Implements<ICrimeDetectionResolver> {
public:
    explicit CrimeDetectionResolver(INpcAggroStatusProvider* npcAggroStatusProvider)
        : _npcAggroStatusProvider(npcAggroStatusProvider) {}
    bool CanPoliceIgnore(ICrime& crime, bool hasPoliceStars) const override;

private:
    INpcAggroStatusProvider* _npcAggroStatusProvider;
};

/// Crimes add up to stars. All go at once when the police have seen and heard nothing for a while.
class CrimeStarsSystem final
    : public Implements<ICrimeStarsSystem, ICrimeStarsCheatService, IInitializable, IDisposable> {
public:
    CrimeStarsSystem(ICrimeRepository* crimeRepository, ICrimeDetectionResolver* crimeDetectionResolver,
                     ICrimeStarsConfigurations* crimeStarsConfigurations)
        : _crimeRepository(crimeRepository),
          _crimeDetectionResolver(crimeDetectionResolver),
          _crimeStarsConfigurations(crimeStarsConfigurations) {}
    IReadOnlyReactiveProperty<int>& CurrentStarsAmount() override { return _currentStarsAmount; }
    IReadOnlyReactiveProperty<float>& TotalCrimeAmount() override { return _totalCrimeAmount; }
    void CriminalDetected() override { StartResetRoutine(); }
    void Reset() override;
    void SetTotalCrime(float totalCrime) override { AddCrime(totalCrime - _totalCrimeAmount.Value()); }
    void Initialize() override;
    void Dispose() override;

private:
    void OnCrimeNoticed(ICrime* crime);
    void AddCrime(float severity);
    void StartResetRoutine();
    Routine ResetAfterDelay();

    ICrimeRepository* _crimeRepository;
    ICrimeDetectionResolver* _crimeDetectionResolver;
    ICrimeStarsConfigurations* _crimeStarsConfigurations;
    ReactiveProperty<int> _currentStarsAmount;
    ReactiveProperty<float> _totalCrimeAmount;
    ICoroutineContainer* _resetRoutine = nullptr;
    float _currentResetStarsDelay = 0;  // s
};

}  // namespace game
