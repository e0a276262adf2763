#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IHeroSquadMember;

class IPlayerFactory {
public:
    virtual ~IPlayerFactory() = default;
    virtual void SpawnPlayer(IHeroSquadMember* squadMember) = 0;
    virtual void RegeneratePlayer(IHeroSquadMember* squadMember, Vector3 position, Quaternion rotation) = 0;
    virtual void DestroyPlayer(bool resetCamera) = 0;
};

}  // namespace game
