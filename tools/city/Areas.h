#pragma once
#include "tools/city/Description.h"
#include "tools/city/Node.h"

namespace city {

/// The districts, and last the whole city as "Walkable": a place belongs to the first area that contains it.
Node AreasOf(const Description& description);

}  // namespace city
