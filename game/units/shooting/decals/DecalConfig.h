#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

struct DecalInfo {
    std::vector<std::string> decalObjectTagSet;      // pools
    std::vector<std::string> hitEffectObjectTagSet;  // pools
    Vector2 effectSizeRange{0};                      // minimum and maximum scale of a hit effect

    DESCRIBED(DecalInfo)
};
struct DecalInfoContainer {
    std::string tag;  // of the hit object
    std::vector<const Material*> surfaces;
    DecalInfo info;

    DESCRIBED(DecalInfoContainer)
};
struct DecalConfig {
    std::vector<DecalInfoContainer> decalInfoSet;

    DESCRIBED(DecalConfig)
};

}  // namespace game
