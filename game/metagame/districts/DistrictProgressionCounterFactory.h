/*
 * Declares the factory that makes progression counters for districts, using one service for the
 * calculations and another for the config.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/districts/IDistrictProgressionCounterFactory.h"

namespace game {
using namespace engine;

// Forward declarations are enough here, since the class stores just references to these types.
class IDistrictProgressionConfigProvider;
class IDistrictProgressionConfiguration;

class DistrictProgressionCounterFactory final : public Implements<IDistrictProgressionCounterFactory> {
public:
    // Both pointers are dereferenced at once, so they must not be null, and both objects must
    // outlive the factory.
    DistrictProgressionCounterFactory(IDistrictProgressionConfiguration* configuration,
                                      IDistrictProgressionConfigProvider* configProvider)
        : _configuration(*configuration), _configProvider(*configProvider) {}
    std::shared_ptr<IProgressionCounter> Create(std::shared_ptr<ProgressionCounterState> state,
                                                DistrictId districtId) override;

private:
    IDistrictProgressionConfiguration& _configuration;
    IDistrictProgressionConfigProvider& _configProvider;
};

}  // namespace game
