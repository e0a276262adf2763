#include <algorithm>
#include <functional>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "engine/ui/DebugPanel.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {
namespace {

struct TrueCondition final : ICondition {
    bool IsPassed() const override { return true; }
};
struct FalseCondition final : ICondition {
    bool IsPassed() const override { return false; }
};
struct IsDevelopmentBuildCondition final : ICondition {
    bool IsPassed() const override { return Application::IsDevelopmentBuild() || !DebugPanel::AsksForEntryCode(); }
};
/// Holds while a mission's tag is available. Checks each time, as the tags may come from a server.
class IsAvailableMissionTagCondition final : public ICondition {
public:
    IsAvailableMissionTagCondition(std::string missionTag, IGameFeaturesConfiguration& gameFeaturesConfiguration)
        : _missionTag(std::move(missionTag)), _gameFeaturesConfiguration(gameFeaturesConfiguration) {}
    bool IsPassed() const override {
        const auto& tags = _gameFeaturesConfiguration.AvailableMissionTagSet();
        return std::find(tags.begin(), tags.end(), _missionTag) != tags.end();
    }

private:
    std::string _missionTag;
    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
};

class ConditionFactory final : public Implements<IConditionFactory> {
public:
    explicit ConditionFactory(IGameFeaturesConfiguration* gameFeaturesConfiguration)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration) {}
    std::shared_ptr<ICondition> Create(const IConditionConfig& config) override {
        if (dynamic_cast<const TrueConditionConfig*>(&config)) return std::make_shared<TrueCondition>();
        if (dynamic_cast<const FalseConditionConfig*>(&config)) return std::make_shared<FalseCondition>();
        if (dynamic_cast<const IsDevelopmentBuildConditionConfig*>(&config)) {
            return std::make_shared<IsDevelopmentBuildCondition>();
        }
        if (const auto* tag = dynamic_cast<const IsAvailableMissionTagConditionConfig*>(&config)) {
            return std::make_shared<IsAvailableMissionTagCondition>(tag->missionTag, *_gameFeaturesConfiguration);
        }
        throw NotImplementedError("Condition with type " + ShortNameOf(typeid(config)) + " not implemented");
    }

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
};

}  // namespace

BINDING(ConditionFactory) { builder.Bind<IConditionFactory, ConditionFactory>(); }

}  // namespace game
