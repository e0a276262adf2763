// What the container still owes. Each line goes when its real body comes.
#include "engine/container/ContainerBuilder.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"

namespace engine {

void ContainerBuilder::OnBuilt(std::function<void(IObjectResolver&)>) { Unwritten("ContainerBuilder::OnBuilt"); }
std::unique_ptr<IObjectResolver> ContainerBuilder::Build(IObjectResolver*) { Unwritten("ContainerBuilder::Build"); }
Query::Query(std::string_view, std::string (*)(IObjectResolver&, std::string_view)) {}

}  // namespace engine
