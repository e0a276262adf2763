/*
 * Tells whether the rate-us prompt may appear, by level and by time.
 */
#pragma once

namespace game {

class IRateUsConfiguration {
public:
    virtual ~IRateUsConfiguration() = default;
    virtual bool ShouldShowAfterLevel(int level) const = 0;
    virtual float MinimalTimeBetweenShows() const = 0;
};

}  // namespace game
