/*
 * Holds how many members a leaderboard shows. Readers use the interface, while the struct keeps
 * the number in a described public field.
 */
#pragma once
#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class ILeaderboardViewConfiguration {
public:
    virtual ~ILeaderboardViewConfiguration() = default;
    virtual int MembersShownAmount() const = 0;
};
struct LeaderboardViewConfiguration : ILeaderboardViewConfiguration {
    using Implemented = InterfaceList<ILeaderboardViewConfiguration>;
    int MembersShownAmount() const override { return membersShownAmount; }

    // Stays 3 unless something sets another value.
    int membersShownAmount = 3;

    DESCRIBED(LeaderboardViewConfiguration)
};

}  // namespace game
