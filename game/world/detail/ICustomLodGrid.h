#pragma once
#include <array>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Something that is simplified with its distance from the camera. Level 0 is the nearest.
class ICustomLodObserver {
public:
    virtual ~ICustomLodObserver() = default;
    virtual Vector3 Position() const = 0;
    virtual std::array<int, 2> Address() const = 0;  // its cell; -1, -1: none
    virtual void SetLod(int lod) = 0;
};
class ILodLevelResolver {
public:
    virtual ~ILodLevelResolver() = default;
    virtual int GetLodLevel(float sqrDistance) const = 0;
    virtual int MaxLodLevel() const = 0;
};
class ICustomLodGrid {
public:
    virtual ~ICustomLodGrid() = default;
    virtual void UpdateAnchorPosition(Vector2 anchorPosition) = 0;  // x and z of the world
    virtual bool TryRegister(ICustomLodObserver* observer, std::array<int, 2>& cellAddress) = 0;
    virtual void Unregister(ICustomLodObserver* observer) = 0;
    virtual bool TryGetCellIndex(Vector2 position, std::array<int, 2>& index) const = 0;
};

}  // namespace game
