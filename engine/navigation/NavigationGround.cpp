#include "engine/navigation/NavigationGround.h"

#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBake.h"

namespace engine {

DESCRIBE(NavigationGround, Layers)

void NavigationGround::OnStart() { Navigation::Load(BakeNavigation(CollectNavigation(Layers))); }

}  // namespace engine
