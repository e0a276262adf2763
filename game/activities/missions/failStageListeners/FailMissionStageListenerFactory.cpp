#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/failStageListeners/IFailMissionStageListener.h"
#include "game/common/Binding.h"

namespace game {
namespace {

/// Combines all the ways of losing a stage.
class CompositeFailStageListener final : public Implements<IFailMissionStageListener> {
public:
    explicit CompositeFailStageListener(std::vector<std::shared_ptr<IFailMissionStageListener>> failListeners)
        : _failListeners(std::move(failListeners)) {}
    Event<>& OnFailStateChanged() override { return _onFailStateChanged; }
    bool IsFailed() const override { return _isFailed; }
    bool IsPossibleContinue() const override {
        for (const auto& listener : _failListeners) {
            if (listener->IsFailed() && !listener->IsPossibleContinue()) return false;
        }
        return true;
    }
    std::vector<FailMissionStageReason> GetFailReasons() const override {
        std::vector<FailMissionStageReason> reasons;
        for (const auto& listener : _failListeners) {
            for (FailMissionStageReason reason : listener->GetFailReasons()) reasons.push_back(reason);
        }
        return reasons;
    }
    Task<bool> OnStageContinueResponseAsync(CancellationToken cancellationToken) override {
        bool hasAnswer = false;
        for (std::size_t i = 0; i < _failListeners.size(); ++i) {
            if (!_failListeners[i]->IsFailed() || !_failListeners[i]->IsPossibleContinue()) continue;
            hasAnswer = co_await _failListeners[i]->OnStageContinueResponseAsync(cancellationToken);
            if (!hasAnswer) break;
        }
        co_return hasAnswer;
    }
    void StartCheckFailStatus() override {
        FailStateChanged();
        for (const auto& listener : _failListeners) {
            _changes.Add(
                listener->OnFailStateChanged().Subscribe({this, &CompositeFailStageListener::FailStateChanged}));
            listener->StartCheckFailStatus();
        }
    }
    void StopCheckFailStatus() override {
        for (const auto& listener : _failListeners) listener->StopCheckFailStatus();
        _changes.Clear();
    }

private:
    void FailStateChanged() {
        _isFailed = false;
        for (const auto& listener : _failListeners) _isFailed = _isFailed || listener->IsFailed();
        _onFailStateChanged();
    }

    std::vector<std::shared_ptr<IFailMissionStageListener>> _failListeners;
    Subscriptions _changes;
    bool _isFailed = false;
    Event<> _onFailStateChanged;
};

class FailMissionStageListenerFactory final : public Implements<IFailMissionStageListenerFactory> {
public:
    explicit FailMissionStageListenerFactory(IObjectResolver* services) : _services(services) {}
    std::shared_ptr<IFailMissionStageListener> Create(Configs configs) override {
        std::vector<std::shared_ptr<IFailMissionStageListener>> listeners;
        for (const auto& config : configs) {
            listeners.push_back(config ? FailStageListeners::Make(*_services, *config) : nullptr);
            if (listeners.back() == nullptr) {
                throw ArgumentOutOfRangeError("There is no listener of this kind", "listenerConfig");
            }
        }
        return MakeShared<CompositeFailStageListener>(std::move(listeners));
    }

private:
    IObjectResolver* _services;
};

}  // namespace

BINDING(FailMissionStageListenerFactory) { builder.BindInterfacesTo<FailMissionStageListenerFactory>(); }

}  // namespace game
