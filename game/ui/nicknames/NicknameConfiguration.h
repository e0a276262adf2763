#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class INicknameObjectConfigurations {
public:
    virtual ~INicknameObjectConfigurations() = default;
    virtual Vector3 UnitHeadOffset() const = 0;
    virtual std::span<const std::string> NameSet() const = 0;
    virtual bool ShowPlayerName() const = 0;
};
struct NicknameConfiguration : INicknameObjectConfigurations {
    using Implemented = InterfaceList<INicknameObjectConfigurations>;
    Vector3 UnitHeadOffset() const override { return unitHealthOffset; }
    std::span<const std::string> NameSet() const override { return nameSet; }
    bool ShowPlayerName() const override { return showPlayerName; }

    Vector3 unitHealthOffset{0};
    bool showPlayerName = false;
    std::vector<std::string> nameSet;  // for stages to pick from

    DESCRIBED(NicknameConfiguration)
};

}  // namespace game
