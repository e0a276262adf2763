#pragma once
#include <span>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// A pedestrian crossing, and when people can use it. The code that controls its light registers it.
class IZebra {
public:
    virtual ~IZebra() = default;
    virtual Vector2 HalfSize() const = 0;              // m: x along the street; y across it, to the kerb
    virtual Vector2 ToZebra(Vector3 point) const = 0;  // relative to its middle, with the same axes
    virtual Vector3 ToWorld(Vector2 place) const = 0;
    virtual float SecondsToCross() const = 0;  // until cars drive again; 0: they already do, or are about to
};

/// The pedestrian crossings of the loaded scenes.
struct Zebras {
    static std::span<const IZebra* const> All();
    static const IZebra* At(Vector3 point, Vector2 margin = Vector2{0});  // m; nullptr: none is there
    static void Add(const IZebra* zebra);
    static void Remove(const IZebra* zebra);
};

}  // namespace game
