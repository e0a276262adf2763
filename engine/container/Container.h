#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// One scope: everything an installer registered, and the services made from it.
class Container final : public IObjectResolver {
public:
    Container(std::deque<Registration> registrations, Container* parent);
    ~Container() override;
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    void Begin(const std::vector<ContainerBuilder::BuildStep>& steps);
    /// From now on no container's services are initialised, started or ticked.
    static void StopServices();
    /// Throws the error of the first service that couldn't be initialised. The others went on, but may need it.
    static void CheckInitialized();

    void Inject(SceneObject& tree) override;
    void Inject(const Type& type, void* object) override;
    IObjectResolver* Parent() override { return _parent; }
    void* Find(ServiceKey key) override;
    void FindAll(ServiceKey key, void* list, void (*add)(void* list, void* service)) override;

    void Keep(SceneObject& copy) { _copies.emplace_back(&copy); }
    struct EntryPoints;

private:
    /// One registration under one of its interfaces; those of the same interface are linked in registration order.
    struct Entry {
        Registration* Of;
        void* (*Cast)(void* object);
        int Next;
    };
    struct Slot {
        ServiceKey Key = nullptr;
        int First = -1, Last = -1;
    };
    struct Made {
        const Registration* Of;
        void* Object;
    };

    void AddEntry(Registration& registration, const ServiceFace& face);
    Slot& SlotOf(ServiceKey key);
    void* ObjectOf(Registration& registration, Container& asking);
    void* Make(Registration& registration);
    template <class T> std::vector<T*> Own();

    std::deque<Registration> _registrations;
    Container* _parent;
    std::vector<Slot> _slots;  // open addressing; its size is a power of two
    std::vector<Entry> _entries;
    std::vector<Made> _made;    // in the order they were finished
    std::vector<Made> _scoped;  // this scope's own instances of PerScope registrations, including its parents'
    std::vector<Ref<SceneObject>> _copies;
    std::shared_ptr<EntryPoints> _entryPoints;
};

}  // namespace engine
