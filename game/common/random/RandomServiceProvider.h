#pragma once
#include <memory>

#include "engine/base/Guid.h"
#include "game/common/random/IRandomService.h"

namespace game {

/// What the default service is seeded with: another one in each run, unless somebody sets it.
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
