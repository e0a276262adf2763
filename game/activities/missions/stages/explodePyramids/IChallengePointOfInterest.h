#pragma once

namespace game {

/// A part of a pyramid.
class IChallengePointOfInterest {
public:
    virtual ~IChallengePointOfInterest() = default;
    virtual bool IsDestroyed() const = 0;
};

}  // namespace game
