#pragma once

namespace game {

/// Knows whether a citizen dares to fight.
class IConfidenceSensor {
public:
    virtual ~IConfidenceSensor() = default;
    virtual bool HasConfidence() const = 0;
};

}  // namespace game
