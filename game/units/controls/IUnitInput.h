#pragma once
#include <memory>

#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICameraManager;
class IInputService;

class IUnitInput {
public:
    virtual ~IUnitInput() = default;
    virtual Vector3 Direction() const = 0;
    virtual std::shared_ptr<IReadOnlyReactiveProperty<Vector3>> ReactiveDirection() = 0;
    virtual void Construct(ICameraManager* cameraManager, IInputService* inputService) = 0;
};

}  // namespace game
