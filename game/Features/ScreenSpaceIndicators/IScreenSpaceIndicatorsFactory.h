#pragma once
#include <memory>

namespace game {

class IPointOfInterest;
class SimpleIndicatorViewModel;
class WorldSpriteViewModel;

class IScreenSpaceIndicatorsFactory {
public:
    virtual ~IScreenSpaceIndicatorsFactory() = default;
    virtual std::shared_ptr<SimpleIndicatorViewModel> Create(IPointOfInterest* pointOfInterest) = 0;
    virtual void Destroy(std::shared_ptr<SimpleIndicatorViewModel> indicator) = 0;
};
class IWorldSpriteFactory {
public:
    virtual ~IWorldSpriteFactory() = default;
    virtual std::shared_ptr<WorldSpriteViewModel> Create() = 0;
    virtual void Destroy(std::shared_ptr<WorldSpriteViewModel> sprite) = 0;
};

}  // namespace game
