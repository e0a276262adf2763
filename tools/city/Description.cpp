/*
 * Registers the members of the description types with DESCRIBE, and finds the district nearest to
 * a place.
 */
#include "tools/city/Description.h"

#include <algorithm>

#include "engine/base/Geometry.h"

namespace city {

DESCRIBE(StreetDescription, Name, Lanes, Round, Closed, Line)
DESCRIBE(BlockDescription, At, Use)
DESCRIBE(HillDescription, At, Radius, Height)
DESCRIBE(DistrictDescription, Name, At, Houses, Height, Tree, TreeEvery, Paving)
DESCRIBE(LandmarkDescription, Kind, At, Yaw, Scale, Size)
DESCRIBE(CarDescription, Kind, At, Yaw, Price)
DESCRIBE(PersonDescription, Kind, At, Yaw)
DESCRIBE(HarbourDescription, From, To)
DESCRIBE(Description, Seed, Height, Min, Max, Streets, Blocks, Hills, Harbour, Districts, Landmarks, Cars, People)

const DistrictDescription& Description::DistrictAt(Vector2 place) const {
    // Needs at least one district, since the result is dereferenced without a check. At equal
    // distances the one listed first wins.
    return *std::min_element(Districts.begin(), Districts.end(), [&](const auto& a, const auto& b) {
        return Distance(a.At, place) < Distance(b.At, place);
    });
}

}  // namespace city
