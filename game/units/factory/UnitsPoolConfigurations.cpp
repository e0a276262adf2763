/*
 * Answers what to create in advance by reading UnitPoolConfig and unrolling its counts into plain
 * lists.
 */
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/units/factory/IUnitPoolConfigurations.h"
#include "game/units/factory/UnitPoolConfig.h"

namespace game {
namespace {

// Turns counts into repeated entries, in the map's order: {A: 2, B: 1} gives A, A, B. A count of
// zero or less adds nothing.
template <class T> std::vector<const T*> Repeated(const OrderedMap<const T*, int>& counts) {
    std::vector<const T*> all;
    for (const auto& [asset, count] : counts.Items()) {
        for (int i = 0; i < count; ++i) all.push_back(asset);
    }
    return all;
}

class UnitsPoolConfigurations final : public Implements<IUnitPoolConfigurations> {
public:
    explicit UnitsPoolConfigurations(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    std::vector<const Skin*> SkinsToPreCreate() const override { return Repeated(Config().skinsToPreCreate); }
    int UnitsToPreCreateAmount() const override { return Config().unitsToPreCreateAmount; }
    std::vector<const UnitAgentConfig*> AgentsToPreCreate() const override {
        return Repeated(Config().agentsToPreCreate);
    }

private:
    // Looked up on each call and not cached here. The result is dereferenced unchecked, so the
    // config has to be available before the first question.
    const UnitPoolConfig& Config() const { return *_configProviderService->Get<UnitPoolConfig>(); }
    IConfigProviderService* _configProviderService;
};

}  // namespace

BINDING(UnitsPoolConfigurations) { builder.BindInterfacesTo<UnitsPoolConfigurations>(); }

}  // namespace game
