#pragma once
#include <memory>

#include "engine/base/Guid.h"
#include "game/common/random/IRandomService.h"

namespace game {

/// The default service's seed: different in each run unless it is set.
struct RandomSeedProvider {
    static const Guid& GuidSeed();
    static void SetGuidSeed(const Guid& guid);  // replaces the default service
    static int Seed();
};

struct RandomServiceProvider {
    static IRandomService* GetDefault();
    static void RegenerateDefault();
    static std::unique_ptr<IRandomService> Create(int seed);
};

}  // namespace game
