#include <exception>

#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/cutscenes/ICutscene.h"
#include "game/activities/cutscenes/ICutsceneManager.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class CutsceneManager final : public Implements<ICutsceneManager> {
public:
    CutsceneManager(IObjectResolver* objectResolver, ICityCrowdStopAreaStorage* crowd)
        : _objectResolver(objectResolver), _crowd(crowd) {}
    Event<>& OnComplete() override { return _onComplete; }
    bool IsPlaying() const override { return _isPlaying; }

    Task<> PrepareAndPlayCutscene(Ref<ICutscene> cutscene, CancellationToken cancellationToken) override {
        if (!cutscene) co_return;
        cutscene->Prepare(*_objectResolver);
        _isPlaying = true;
        std::exception_ptr error;
        try {
            auto isFinished = std::make_shared<bool>(false);
            const auto onFinished = [this, isFinished] {
                *isFinished = true;
                _onComplete();
            };
            const Subscription completion = cutscene->OnComplete().Subscribe({this, onFinished});
            cutscene->Rebind();
            cutscene->Play();
            const ClearedGround stage(cutscene->Ground(), *_crowd);
            const float end = Clock::Time() + cutscene->Duration();
            co_await Quiet(
                Until([&isFinished, end] { return *isFinished || Clock::Time() >= end; }, cancellationToken));
        } catch (...) {
            error = std::current_exception();
            _onComplete();
        }
        if (cutscene) cutscene->Stop();
        _isPlaying = false;
        if (error != nullptr) std::rethrow_exception(error);
    }

private:
    IObjectResolver* _objectResolver;
    ICityCrowdStopAreaStorage* _crowd;
    Event<> _onComplete;
    bool _isPlaying = false;
};

}  // namespace

BINDING(CutsceneManager) { builder.Bind<ICutsceneManager, CutsceneManager>(); }

}  // namespace game
