// What the container still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"

namespace engine {

Injector InjectorOf(const Type&) { Unwritten("InjectorOf(Type)"); }
Query::Query(std::string_view, std::string (*)(IObjectResolver&, std::string_view)) {}

}  // namespace engine
