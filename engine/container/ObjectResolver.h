#pragma once
#include <vector>

#include "engine/base/Owned.h"
#include "engine/container/Injection.h"

namespace engine {

class SceneObject;
struct Type;

class IObjectResolver {
public:
    virtual ~IObjectResolver() = default;
    /// The one registered last if there are several; throws if there is none.
    template <class T> T* Resolve() { return static_cast<T*>(Find(KeyOf<T>())); }
    /// In registration order, the parent scope's first; may be empty.
    template <class T> std::vector<T*> ResolveAll() { return ServiceArgument<std::vector<T*>>::Find(*this); }
    /// Makes a new, unregistered object with its arguments resolved.
    template <class T> Owned<T> Make() { return Owned<T>(MakeInjected<T>(*this, nullptr)); }
    virtual void Inject(
        SceneObject& tree) = 0;  // every component's Construct, children included, except with Injected = false
    virtual void Inject(const Type& type, void* object) = 0;  // an authored plain object's Construct

    /// The scope around this one, or nullptr.
    virtual IObjectResolver* Parent() { return nullptr; }

    virtual void* Find(ServiceKey key) = 0;
    virtual void FindAll(ServiceKey key, void* list, void (*add)(void* list, void* service)) = 0;
};

}  // namespace engine
