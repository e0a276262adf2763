#pragma once
#include <memory>

namespace game {

class IPointOfInterest;
struct SimpleIndicatorViewModel;
struct WorldSpriteViewModel;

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
