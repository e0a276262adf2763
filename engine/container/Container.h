#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// One scope: what an installer registered, and what was made of it.
class Container final : public IObjectResolver {
public:
    Container(std::deque<Registration> registrations, Container* parent);
    ~Container() override;
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    void Begin(const std::vector<ContainerBuilder::BuildStep>& steps);
    /// No service of any container is initialised, started or ticked any more.
    static void StopServices();
    /// Throws what the first service threw that could not be initialised. The others went on, but may need it.
    static void CheckInitialized();

    void Inject(SceneObject& tree) override;
    void Inject(const Type& type, void* object) override;
    IObjectResolver* Parent() override { return _parent; }
    void* Find(ServiceKey key) override;
    void FindAll(ServiceKey key, void* list, void (*add)(void* list, void* service)) override;

    void Keep(SceneObject& copy) { _copies.emplace_back(&copy); }
    struct EntryPoints;

private:
    /// One registration under one of its faces; those of the same face follow each other in registration order.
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
    std::vector<Made> _made;    // in the order in which they were finished
    std::vector<Made> _scoped;  // this scope's own ones of PerScope registrations, also of its parents'
    std::vector<Ref<SceneObject>> _copies;
    std::shared_ptr<EntryPoints> _entryPoints;
};

}  // namespace engine
