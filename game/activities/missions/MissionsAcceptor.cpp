#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/IMissionAcceptAwaiter.h"
#include "game/activities/missions/IMissionsAcceptor.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/launchMethods/ILaunchMissionMethod.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {
namespace {

class MissionAcceptAwaiter final : public Implements<IMissionAcceptAwaiter> {
public:
    MissionAcceptAwaiter(std::string missionId, std::shared_ptr<ICondition> condition,
                         std::shared_ptr<ILaunchMissionMethod> launchMissionMethod)
        : _missionId(std::move(missionId)),
          _condition(std::move(condition)),
          _launchMissionMethod(std::move(launchMissionMethod)) {}
    Task<std::string> WaitUntilAcceptAsync(CancellationToken cancellationToken) override {
        co_await Until{[this] { return _condition->IsPassed(); }, cancellationToken};
        co_await _launchMissionMethod->WaitForAcceptAsync(cancellationToken);
        co_return _missionId;
    }
    Task<> DestroyAsync(CancellationToken cancellationToken) override {
        return _launchMissionMethod->DestroyAsync(cancellationToken);
    }

private:
    std::string _missionId;
    std::shared_ptr<ICondition> _condition;
    std::shared_ptr<ILaunchMissionMethod> _launchMissionMethod;
};

class MissionAcceptAwaiterFactory final : public Implements<IMissionAcceptAwaiterFactory> {
public:
    MissionAcceptAwaiterFactory(ILaunchMissionMethodFactory* launchMissionMethodFactory,
                                IConditionFactory* conditionFactory)
        : _launchMissionMethodFactory(launchMissionMethodFactory), _conditionFactory(conditionFactory) {}
    std::shared_ptr<IMissionAcceptAwaiter> Create(const std::string& missionId,
                                                  const IConditionConfig& isAvailableCondition,
                                                  const ILaunchMissionMethodConfig& config,
                                                  IMissionPointProvider* pointProvider) override {
        return MakeShared<MissionAcceptAwaiter>(missionId, _conditionFactory->Create(isAvailableCondition),
                                                _launchMissionMethodFactory->Create(config, pointProvider));
    }

private:
    ILaunchMissionMethodFactory* _launchMissionMethodFactory;
    IConditionFactory* _conditionFactory;
};

class MissionsAcceptor final : public Implements<IMissionsAcceptor> {
public:
    explicit MissionsAcceptor(IMissionAcceptAwaiterFactory* acceptAwaiterFactory)
        : _acceptAwaiterFactory(acceptAwaiterFactory) {}
    void SetPointProvider(IMissionPointProvider* pointProvider) override { _pointProvider = pointProvider; }

    Task<std::optional<std::string>> WaitForAcceptanceAsync(Offer configs, CancellationToken token) override {
        co_await ClearAll(token);
        if (configs.Items().empty()) co_return std::nullopt;
        CancellationSource offer = CancellationSource::Linked({token});
        std::vector<Task<std::string>> answers;
        int first = 0;
        std::exception_ptr failure;
        try {
            for (const auto& [id, entry] : configs.Items()) {
                _acceptAwaiters.push_back(_acceptAwaiterFactory->Create(
                    id, AssertUtils::NotNull(entry->IsAvailableCondition.get(), "IsAvailableCondition"),
                    AssertUtils::NotNull(entry->LaunchMethod.get(), "LaunchMethod"), _pointProvider));
            }
            std::vector<CoroutineResult*> results;
            for (const auto& awaiter : _acceptAwaiters) {
                answers.push_back(awaiter->WaitUntilAcceptAsync(offer.Token()));
                results.push_back(&answers.back().Shared());
            }
            first = co_await WhenAnyOf(std::move(results));
        } catch (const std::exception&) {
            failure = std::current_exception();
        }
        offer.Cancel();  // even after a failure: no task may keep waiting at a stand that is gone
        co_await ClearAll({});
        if (failure != nullptr) std::rethrow_exception(failure);
        token.ThrowIfCancelled();
        co_return answers[first].Result();
    }

    Task<> ClearAll(CancellationToken token) override {
        const std::vector<std::shared_ptr<IMissionAcceptAwaiter>> awaiters = std::move(_acceptAwaiters);
        _acceptAwaiters.clear();
        for (const auto& awaiter : awaiters) co_await awaiter->DestroyAsync(token);
    }

private:
    std::vector<std::shared_ptr<IMissionAcceptAwaiter>> _acceptAwaiters;
    IMissionAcceptAwaiterFactory* _acceptAwaiterFactory;
    IMissionPointProvider* _pointProvider = nullptr;
};

class MissionsAcceptorFactory final : public Implements<IMissionsAcceptorFactory> {
public:
    explicit MissionsAcceptorFactory(IMissionAcceptAwaiterFactory* acceptAwaiterFactory)
        : _acceptAwaiterFactory(acceptAwaiterFactory) {}
    std::shared_ptr<IMissionsAcceptor> Create() override { return MakeShared<MissionsAcceptor>(_acceptAwaiterFactory); }

private:
    IMissionAcceptAwaiterFactory* _acceptAwaiterFactory;
};

}  // namespace

BINDING(MissionAcceptAwaiterFactory) { builder.Bind<IMissionAcceptAwaiterFactory, MissionAcceptAwaiterFactory>(); }
BINDING(MissionsAcceptorFactory) { builder.Bind<IMissionsAcceptorFactory, MissionsAcceptorFactory>(); }

}  // namespace game
