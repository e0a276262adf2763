#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"
#include "game/ui/indicators/UnitSpritesConfig.h"

namespace game {
using namespace engine;

class IPointOfInterestPositionProvider {
public:
    virtual ~IPointOfInterestPositionProvider() = default;
    virtual Vector3 Position() const = 0;
    virtual bool IsDynamic() const = 0;  // it may move
};
/// Something shown on the map, at the screen's edge or as a sign over its head.
class IPointOfInterest {
public:
    virtual ~IPointOfInterest() = default;
    virtual IPointOfInterestPositionProvider& PositionProvider() const = 0;
};
class IPointOfInterestMediator {
public:
    virtual ~IPointOfInterestMediator() = default;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
};
class IPointOfInterestMediatorFactory {
public:
    virtual ~IPointOfInterestMediatorFactory() = default;
    virtual std::shared_ptr<IPointOfInterestMediator> Create(IPointOfInterest* pointOfInterest) = 0;
};
class IPointsOfInterestStorage {
public:
    virtual ~IPointsOfInterestStorage() = default;
    virtual void Add(IPointOfInterest* pointOfInterest) = 0;
    virtual void Remove(IPointOfInterest* pointOfInterest) = 0;
};

/// Decides which sign is shown over a unit's head.
class IUnitSpriteTypeResolver : public IDisposable {
public:
    virtual Event<bool, UnitSpriteType>& OnUpdateSpriteType() = 0;  // whether the unit is visible, and its new sign
    virtual UnitSpriteType CurrentSpriteType() const = 0;
    virtual bool IsVisible() const = 0;
};

}  // namespace game
