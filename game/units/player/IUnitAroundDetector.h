#pragma once
#include <span>

#include "engine/base/Ref.h"

namespace game {
using namespace engine;

class IUnit;

class IUnitAroundDetector {
public:
    virtual ~IUnitAroundDetector() = default;
    virtual std::span<const Ref<IUnit>> UnitsAround() const = 0;
    virtual IUnit* ClosestUnit() const = 0;  // nullptr: none
};

}  // namespace game
