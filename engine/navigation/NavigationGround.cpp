#include "engine/navigation/NavigationGround.h"

#include <span>

#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBake.h"
#include "engine/storage/Content.h"

namespace engine {

DESCRIBE(NavigationGround, Layers, File)

void NavigationGround::OnStart() {
    if (File.empty()) {
        Navigation::Load(BakeNavigation(CollectNavigation(Layers)));
    } else {
        Navigation::Load(Content::Map(File));
    }
}

}  // namespace engine
