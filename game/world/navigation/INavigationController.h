/*
 * Declares how callers obtain a builder for navigation paths.
 */
#pragma once
#include "engine/base/Owned.h"

namespace game {
using namespace engine;

class NavigationPathBuilder;

class INavigationController {
public:
    virtual ~INavigationController() = default;
    // The caller owns the returned builder.
    virtual Owned<NavigationPathBuilder> CreateNavigationPathBuilder(bool isWaypoint1Closest) = 0;
};

}  // namespace game
