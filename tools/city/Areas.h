#pragma once
#include "tools/city/Description.h"
#include "tools/city/Node.h"

namespace city {

/// The districts, and last the whole city as "Walkable": the first one that holds a place is the one it belongs to.
Node AreasOf(const Description& description);

}  // namespace city
