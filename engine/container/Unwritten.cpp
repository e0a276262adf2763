// What the container still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"

namespace engine {

Injector InjectorOf(const Type&) { Unwritten("InjectorOf(Type)"); }

}  // namespace engine
