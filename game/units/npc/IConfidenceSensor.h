#pragma once

namespace game {

/// Whether a citizen dares to fight.
class IConfidenceSensor {
public:
    virtual ~IConfidenceSensor() = default;
    virtual bool HasConfidence() const = 0;
};

}  // namespace game
