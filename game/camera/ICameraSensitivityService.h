#pragma once

namespace game {

class ICameraSensitivityService {
public:
    virtual ~ICameraSensitivityService() = default;
    virtual float SensitivityFactor() const = 0;
    virtual void SetSensitivityFactor(float sensitivityFactor) = 0;
};

}  // namespace game
