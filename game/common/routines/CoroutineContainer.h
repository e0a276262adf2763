#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "game/common/routines/ICoroutineContainer.h"

namespace game {

class CoroutineRunnerRoot;

class CoroutineContainer final : public Lifetime, public ICoroutineContainer {
public:
    CoroutineContainer();

    Event<>& OnComplete() override { return _onComplete; }
    Event<>& OnStop() override { return _onStop; }
    bool IsPlaying() const override { return _isPlaying && _baseRoutine.IsRunning(); }
    void Start(Routine routine) override;
    void Add(Routine routine) override { _routines.push_back(std::move(routine)); }
    bool TryStart() override;
    void Stop() override;
    void Recycle() override;

private:
    friend class CoroutineRunnerRoot;
    Routine BaseRoutine();
    void ClearRoutines();
    void TakeBack();

    Ref<CoroutineRunnerRoot> _runner;
    std::vector<Routine> _routines;
    Routine _baseRoutine;  // plays the queue
    Event<> _onComplete, _onStop;
    int _run = 0;
    bool _isPlaying = false;
    bool _isPooled = false;
};

}  // namespace game
