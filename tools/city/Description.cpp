#include "tools/city/Description.h"

namespace city {

DESCRIBE(StreetDescription, Name, Lanes, Round, Closed, Line)
DESCRIBE(BlockDescription, At, Use)
DESCRIBE(HillDescription, At, Radius, Height)
DESCRIBE(DistrictDescription, Name, At, Houses, Height)
DESCRIBE(LandmarkDescription, Kind, At, Yaw, Scale, Size)
DESCRIBE(CarDescription, Kind, At, Yaw, Price)
DESCRIBE(HarbourDescription, From, To)
DESCRIBE(Description, Seed, Height, Min, Max, Streets, Blocks, Hills, Harbour, Districts, Landmarks, Cars)

}  // namespace city
