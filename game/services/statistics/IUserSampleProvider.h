#pragma once
#include "game/metagame/core/UserSampleId.h"

namespace game {

/// The group that this player was put in at the first start.
class IUserSampleProvider {
public:
    virtual ~IUserSampleProvider() = default;
    virtual UserSampleId Get() = 0;
};
class IUserSampleCheatSetter {
public:
    virtual ~IUserSampleCheatSetter() = default;
    virtual void Set(UserSampleId userSampleId) = 0;
};

}  // namespace game
