#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class NavigationObstacle : public Component {  // enabled: cut out of the mesh
public:
    Vector3 HalfSize{1};
};

}  // namespace engine
