/*
 * Keeps the session's seed and the default random services built from it, both made on first use.
 * The last service in the list is the default.
 */
#include "game/common/random/RandomServiceProvider.h"

#include <optional>
#include <vector>

#include "game/common/random/DefaultRandomService.h"

namespace game {

namespace {

std::optional<Guid> s_guidForSession;

// Replaced services are kept, as they may still be in use.
std::vector<std::unique_ptr<IRandomService>>& Defaults() {
    static std::vector<std::unique_ptr<IRandomService>> defaults;
    return defaults;
}

}  // namespace

const Guid& RandomSeedProvider::GuidSeed() {
    if (!s_guidForSession) SetGuidSeed(Guid::New());
    return *s_guidForSession;
}

void RandomSeedProvider::SetGuidSeed(const Guid& guid) {
    // Must come before the next call, which reads the seed through GuidSeed; with none stored, the
    // two would call each other without end.
    s_guidForSession = guid;
    RandomServiceProvider::RegenerateDefault();
}

int RandomSeedProvider::Seed() { return GuidSeed().Hash(); }

IRandomService* RandomServiceProvider::GetDefault() {
    if (Defaults().empty()) RegenerateDefault();
    return Defaults().back().get();
}

// With an unchanged seed, the new service repeats the sequence from its start.
void RandomServiceProvider::RegenerateDefault() { Defaults().push_back(Create(RandomSeedProvider::Seed())); }

std::unique_ptr<IRandomService> RandomServiceProvider::Create(int seed) {
    return std::make_unique<DefaultRandomService>(seed);
}

}  // namespace game
