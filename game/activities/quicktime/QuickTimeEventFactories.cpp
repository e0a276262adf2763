#include "engine/base/Format.h"
#include "engine/base/Owned.h"
#include "engine/base/TypeName.h"
#include "engine/container/Implements.h"
#include "game/activities/quicktime/AbstractQteStep.h"
#include "game/activities/quicktime/QuickTimeEvent.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"

namespace game {
namespace {

class QuickTimeEventStepsFactory final : public Implements<IQuickTimeEventStepsFactory> {
public:
    explicit QuickTimeEventStepsFactory(IObjectResolver* objectResolver) : _objectResolver(*objectResolver) {}
    std::shared_ptr<IQuickTimeEventStep> Build(const IQuickTimeEventStepConfiguration& configuration) override {
        std::shared_ptr<IQuickTimeEventStep> step = QteSteps::Make(_objectResolver, configuration);
        if (step == nullptr) DevLogs::LogError(Format("Step for {0} not found", ShortNameOf(typeid(configuration))));
        return step;
    }

private:
    IObjectResolver& _objectResolver;
};

class QuickTimeEventFactory final : public Implements<IQuickTimeEventFactory> {
public:
    explicit QuickTimeEventFactory(IQuickTimeEventStepsFactory* stepsFactory) : _stepsFactory(*stepsFactory) {}
    std::shared_ptr<IQuickTimeEvent> Create(const IQuickTimeEventConfiguration& configuration) override {
        std::vector<std::shared_ptr<IQuickTimeEventStep>> steps;
        for (const auto& stepConfiguration : configuration.Sequence()) {
            if (auto step = _stepsFactory.Build(*stepConfiguration)) steps.push_back(std::move(step));
        }
        return MakeShared<QuickTimeEvent>(std::move(steps));
    }

private:
    IQuickTimeEventStepsFactory& _stepsFactory;
};

}  // namespace

BINDING(QuickTimeEventStepsFactory) { builder.BindInterfacesTo<QuickTimeEventStepsFactory>(); }
BINDING(QuickTimeEventFactory) { builder.BindInterfacesTo<QuickTimeEventFactory>(); }

}  // namespace game
