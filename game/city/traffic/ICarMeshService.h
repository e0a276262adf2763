#pragma once

namespace game {

/// Whether cars are drawn.
class ICarMeshService {
public:
    virtual ~ICarMeshService() = default;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
};

}  // namespace game
