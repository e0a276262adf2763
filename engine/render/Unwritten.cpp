// What drawing still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/render/Shape.h"

namespace engine {

Mesh* Bake(std::span<const Shape>) { Unwritten("Bake"); }

}  // namespace engine
