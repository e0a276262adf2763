#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/MissionPointId.h"

namespace game {
using namespace engine;

/// A named place in a mission's scene.
struct MissionPointConfig {
    bool linked = false;
    std::string id = "null";
    Vector3 position{0};
    Vector3 rotation{0};  // degrees

    Vector3 Position() const { return position; }
    Quaternion Rotation() const { return FromEuler(rotation); }

    DESCRIBED(MissionPointConfig)
};

struct MissionPositionsSetConfig {
    std::vector<MissionPointConfig> Points;

    const MissionPointConfig* Find(const MissionPointId& id) const;  // the first with that name; nullptr: none

    DESCRIBED(MissionPositionsSetConfig)
};

/// Authored data that comes with its own places.
class IMissionPointSetProvider {
public:
    virtual ~IMissionPointSetProvider() = default;
    virtual const MissionPositionsSetConfig& GetAllPositions() const = 0;
    const MissionPointConfig* GetPositionConfig(const MissionPointId& id) const { return GetAllPositions().Find(id); }
};

class IMissionPointProvider {
public:
    virtual ~IMissionPointProvider() = default;
    virtual const MissionPointConfig& Get(const MissionPointId& id) const = 0;  // an error if there is none
    virtual const MissionPointConfig& Get(std::string_view id) const = 0;
};

}  // namespace game
