#include "game/activities/roosters/RoosterDeathFailStageListener.h"

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/input/InputAction.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/roosters/IRoosterFightService.h"
#include "game/activities/roosters/RoosterObject.h"

namespace game {
namespace {

constexpr float PoseBegins = 2, PoseIsSeen = 2.8f, PoseEnds = 6;  // s after the death
constexpr float Fade = 0.5f;                                      // s

class RoosterDeathFailStageListener final : public Implements<IFailMissionStageListener> {
public:
    RoosterDeathFailStageListener(const RoosterDeathFailStageListenerConfig& config,
                                  IRoosterFightService* roosterFightService)
        : _coverScreen(config.CoverScreen), _roosterFightService(*roosterFightService) {}
    Event<>& OnFailStateChanged() override { return _onFailStateChanged; }
    bool IsPossibleContinue() const override { return false; }
    bool IsFailed() const override { return _isFailed; }
    std::vector<FailMissionStageReason> GetFailReasons() const override {
        if (!_isFailed) return {};
        return {FailMissionStageReason::RoosterDefeat};
    }
    Task<bool> OnStageContinueResponseAsync(CancellationToken) override { co_return false; }
    void StartCheckFailStatus() override {
        if (RoosterObject* rooster = _roosterFightService.PlayerRooster()) {
            _death = rooster->OnDead().Subscribe({this, [this](RoosterObject*) { Fail().Forget(); }});
        }
        _isFailed = false;
    }
    void StopCheckFailStatus() override {
        _death.End();
        Forget().Forget();
    }

private:
    Task<> Fail() {
        co_await WatchWinner(false);
        _coverScreen();
        co_await Seconds{Fade};
        _isFailed = true;
        _onFailStateChanged();
    }
    Task<> Forget() {  // others ask for the reason after the stage has ended
        co_await Seconds{PoseEnds};
        _isFailed = false;
    }

    Delegate<void()> _coverScreen;
    IRoosterFightService& _roosterFightService;
    Subscription _death;
    bool _isFailed = false;
    Event<> _onFailStateChanged;
};

const FailStageListeners::Kind<RoosterDeathFailStageListenerConfig, RoosterDeathFailStageListener> s_kind;

}  // namespace

Task<> WatchWinner(bool isOwn) {
    const float end = Clock::Time() + PoseEnds;
    co_await Seconds{isOwn ? PoseIsSeen : PoseBegins};
    const InputAction* strike = InputAction::Find("Attack");
    co_await Until{[=] { return Clock::Time() >= end || strike->IsPressed(); }};
}

}  // namespace game
