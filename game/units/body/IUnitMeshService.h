#pragma once

namespace game {

/// Whether people are drawn.
class IUnitMeshService {
public:
    virtual ~IUnitMeshService() = default;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
};

}  // namespace game
