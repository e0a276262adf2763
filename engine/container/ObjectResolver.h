#pragma once
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"

namespace engine {

class SceneObject;
struct Type;

class IObjectResolver {
public:
    virtual ~IObjectResolver() = default;
    template <class T> T* Resolve() { Unwritten("IObjectResolver::Resolve"); }
    template <class T> std::vector<T*> ResolveAll() { Unwritten("IObjectResolver::ResolveAll"); }
    template <class T> Owned<T> Make() { Unwritten("IObjectResolver::Make"); }  // new, unregistered, arguments resolved
    virtual void Inject(SceneObject& tree) = 0;  // every component's Construct, children included, but for Injected = false
    virtual void Inject(const Type& type, void* object) = 0;  // an authored plain object's Construct
};

}  // namespace engine
