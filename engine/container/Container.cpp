#include "engine/container/Container.h"

#include <algorithm>
#include <bit>
#include <exception>
#include <typeinfo>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

/// Outlives its container while a phase is walking over it.
struct Container::EntryPoints {
    std::vector<IStartable*> Startables;
    std::vector<IAsyncStartable*> AsyncStartables;
    std::vector<ITickable*> Tickables;
    std::vector<ILateTickable*> LateTickables;
    std::vector<IFixedTickable*> FixedTickables;
    CancellationSource End;
    bool HasStarted = false;

    /// An error in one service is logged and doesn't stop the others.
    template <class T, class Call> void ForEach(const std::vector<T*>& services, Call call) {
        for (T* service : services) {
            if (End.IsCancelled()) return;
            try {
                call(*service);
            } catch (...) {
                Log::Exception(std::current_exception(), NameOf(typeid(*service)));
            }
        }
    }

    // The entry points of all containers, parents first.
    static std::vector<std::shared_ptr<EntryPoints>>& All() {
        static auto& all = *new std::vector<std::shared_ptr<EntryPoints>>;
        return all;
    }
    template <class Call> static void ForAll(Call call) {
        for (std::size_t i = 0; i < All().size(); ++i) {  // containers built meanwhile come last
            std::shared_ptr<EntryPoints> kept = All()[i];
            call(*kept);
        }
        std::erase_if(All(), [](const auto& points) { return points->End.IsCancelled(); });
    }
    void Start() {
        if (std::exchange(HasStarted, true)) return;
        ForEach(Startables, [](IStartable& service) { service.Start(); });
        ForEach(AsyncStartables, [this](IAsyncStartable& service) { service.StartAsync(End.Token()).Forget(); });
    }
};

namespace {

std::exception_ptr s_notInitialized;

std::vector<Registration*>& BeingMade() {
    static std::vector<Registration*> made;
    return made;
}

[[noreturn]] void ThrowCycle(const Registration& again) {
    std::string names;
    bool inCycle = false;
    for (const Registration* registration : BeingMade()) {
        inCycle = inCycle || registration == &again;
        if (inCycle) names += NameOf(registration->Self) + " needs ";
    }
    throw InvalidOperationError(names + NameOf(again.Self) + ": a cycle; let one of them take a Lazy<T>");
}

struct NotRegisteredError : InvalidOperationError {
    using InvalidOperationError::InvalidOperationError;
};

[[noreturn]] void ThrowMissing(ServiceKey key) {
    std::string asking = BeingMade().empty() ? "" : ", but " + NameOf(BeingMade().back()->Self) + " needs it";
    throw NotRegisteredError(NameOf(key) + " is not registered" + asking);
}

/// Notes which service is being made, to detect cycles and for messages.
struct Making {
    explicit Making(Registration& registration) : Of(registration) {
        if (Of.IsBeingMade) ThrowCycle(Of);
        Of.IsBeingMade = true;
        BeingMade().push_back(&Of);
    }
    ~Making() {
        BeingMade().pop_back();
        Of.IsBeingMade = false;
    }
    Making(const Making&) = delete;
    Making& operator=(const Making&) = delete;
    Registration& Of;
};

}  // namespace

std::string NameOf(ServiceKey key) {
    std::string_view name = key->Signature;  // "const char *engine::SignatureOf() [T = game::IFoo]"
    auto begin = name.find("T = ");
    if (begin == std::string_view::npos) return std::string(name);
    return std::string(name.substr(begin + 4, name.size() - begin - 5));
}

void* FindService(IObjectResolver& resolver, ServiceKey key) { return resolver.Find(key); }
void FindServices(IObjectResolver& resolver, ServiceKey key, void* list, void (*add)(void* list, void* service)) {
    resolver.FindAll(key, list, add);
}
void* FindGiven(Registration* registration, ServiceKey key) {
    for (Registration::Argument& argument : registration->Arguments) {
        if (argument.Key != key) continue;
        argument.Used = true;
        return argument.Value;
    }
    return nullptr;
}
void ThrowNotGiven(ServiceKey key) {
    std::string asking = BeingMade().empty() ? "" : NameOf(BeingMade().back()->Self);
    throw InvalidOperationError("The constructor of " + asking + " takes a value of type " + NameOf(key) +
                                ", which With has to give");
}

Container::Container(std::deque<Registration> registrations, Container* parent)
    : _registrations(std::move(registrations)), _parent(parent) {
    std::size_t faces = 0;
    for (const Registration& registration : _registrations) faces += registration.Faces.size();
    _slots.resize(std::bit_ceil(faces * 2 + 2));
    _entries.reserve(faces);
    _made.reserve(_registrations.size());
    for (Registration& registration : _registrations) {
        for (const ServiceFace& face : registration.Faces) AddEntry(registration, face);
    }
}

Container::~Container() {
    if (_entryPoints != nullptr) _entryPoints->End.Cancel();
    auto made = _made;
    std::stable_sort(made.begin(), made.end(), [](const Made& a, const Made& b) { return a.Of->Order < b.Of->Order; });
    for (const Made& service : made) {
        if (service.Of->Class->AsDisposable == nullptr) continue;
        try {
            service.Of->Class->AsDisposable(service.Object)->Dispose();
        } catch (...) {
            Log::Exception(std::current_exception(), NameOf(service.Of->Self));
        }
    }
    for (const Ref<SceneObject>& copy : _copies) {
        if (copy) copy->Destroy();
    }
    for (const Made& service : made) {
        if (service.Of->Class->EndLife != nullptr) service.Of->Class->EndLife(service.Object);
    }
    // In reverse order: a service's destructor may use services made before it. Freed at the end of the frame, since
    // one of them may be running right now.
    for (auto service = _made.rbegin(); service != _made.rend(); ++service) {
        FreeLater(service->Object, service->Of->Class->Free);
    }
}

void Container::AddEntry(Registration& registration, const ServiceFace& face) {
    Slot& slot = SlotOf(face.Key);
    int index = static_cast<int>(_entries.size());
    _entries.push_back({&registration, face.Cast, -1});
    if (slot.Key == nullptr) {
        slot = {face.Key, index, index};
    } else {
        _entries[slot.Last].Next = index;
        slot.Last = index;
    }
}

// The slot of that key, or the free one where it belongs.
Container::Slot& Container::SlotOf(ServiceKey key) {
    std::size_t mask = _slots.size() - 1;
    auto place = static_cast<std::size_t>(reinterpret_cast<std::uintptr_t>(key) * 0x9E3779B97F4A7C15u >> 20);
    while (_slots[place & mask].Key != nullptr && _slots[place & mask].Key != key) ++place;
    return _slots[place & mask];
}

void* Container::Find(ServiceKey key) {
    if (key == KeyOf<IObjectResolver>()) return static_cast<IObjectResolver*>(this);
    for (Container* scope = this; scope != nullptr; scope = scope->_parent) {
        const Slot& slot = scope->SlotOf(key);
        if (slot.Key == nullptr) continue;
        const Entry entry = scope->_entries[slot.Last];
        return entry.Cast(scope->ObjectOf(*entry.Of, *this));
    }
    ThrowMissing(key);
}

void Container::FindAll(ServiceKey key, void* list, void (*add)(void* list, void* service)) {
    std::vector<Container*> scopes;
    for (Container* scope = this; scope != nullptr; scope = scope->_parent) scopes.push_back(scope);
    for (auto scope = scopes.rbegin(); scope != scopes.rend(); ++scope) {
        for (int i = (*scope)->SlotOf(key).First; i >= 0; i = (*scope)->_entries[i].Next) {
            const Entry entry = (*scope)->_entries[i];
            add(list, entry.Cast((*scope)->ObjectOf(*entry.Of, *this)));
        }
    }
}

void* Container::ObjectOf(Registration& registration, Container& asking) {
    if (registration.IsPerScope) {
        for (const Made& own : asking._scoped) {
            if (own.Of == &registration) return own.Object;
        }
        void* object = asking.Make(registration);
        asking._scoped.push_back({&registration, object});
        return object;
    }
    if (registration.Instance == nullptr) registration.Instance = Make(registration);
    if (Injector construct = std::exchange(registration.Construct, nullptr)) construct(*this, registration.Instance);
    return registration.Instance;
}

void* Container::Make(Registration& registration) {
    Making making(registration);
    if (registration.Copy != nullptr) return registration.Copy(*this, registration.Source);
    void* object = registration.Class->Make(*this, &registration);
    _made.push_back({&registration, object});
    for (const Registration::Argument& argument : registration.Arguments) {
        if (!argument.Used) {
            throw InvalidOperationError("The constructor of " + NameOf(registration.Self) +
                                        " has no parameter of the type " + NameOf(argument.Key) + " that With gave it");
        }
    }
    return object;
}

// Only this scope's own: the parent calls its services itself.
template <class T> std::vector<T*> Container::Own() {
    std::vector<T*> services;
    for (int i = SlotOf(KeyOf<T>()).First; i >= 0; i = _entries[i].Next) {
        const Entry entry = _entries[i];
        services.push_back(static_cast<T*>(entry.Cast(ObjectOf(*entry.Of, *this))));
    }
    return services;
}

void Container::Begin(const std::vector<ContainerBuilder::BuildStep>& steps) {
    for (const ContainerBuilder::BuildStep& step : steps) {
        if (step.Resolve != nullptr) {
            ObjectOf(*step.Resolve, *this);
        } else {
            step.Call(*this);
        }
    }
    _entryPoints = std::make_shared<EntryPoints>();
    std::shared_ptr<EntryPoints> points = _entryPoints;
    EntryPoints::All().push_back(points);
    points->ForEach(Own<IInitializable>(), [](IInitializable& service) {
        try {
            service.Initialize();
        } catch (...) {
            if (!s_notInitialized) s_notInitialized = std::current_exception();
            throw;
        }
    });
    if (points->End.IsCancelled()) return;
    points->Startables = Own<IStartable>();
    points->AsyncStartables = Own<IAsyncStartable>();
    points->Tickables = Own<ITickable>();
    points->LateTickables = Own<ILateTickable>();
    points->FixedTickables = Own<IFixedTickable>();
}

void Container::CheckInitialized() {
    if (s_notInitialized) std::rethrow_exception(s_notInitialized);
}

void Container::StopServices() {
    for (const auto& points : EntryPoints::All()) points->End.Cancel();
}

namespace {

void InjectTree(IObjectResolver& resolver, SceneObject& object) {
    for (Component* component : std::vector(object.Components().begin(), object.Components().end())) {
        component->Inject(resolver);
    }
    for (int i = 0; i < object.GetTransform().ChildCount(); ++i) {
        InjectTree(resolver, object.GetTransform().Child(i)->Object());
    }
}

}  // namespace

void Container::Inject(SceneObject& tree) { InjectTree(*this, tree); }
void Container::Inject(const Type& type, void* object) {
    if (Injector construct = InjectorOf(type)) construct(*this, object);
}

void InjectComponent(IObjectResolver& resolver, Component& component) { component.Inject(resolver); }

Component* CopyForContainer(IObjectResolver& resolver, const Component& source) {
    auto components = source.Object().Components();
    auto place = std::find(components.begin(), components.end(), &source) - components.begin();
    SceneObject* copy = SceneObject::Clone(source.Object(), nullptr, false);
    static_cast<Container&>(resolver).Keep(*copy);
    copy->KeepAcrossScenes();
    resolver.Inject(*copy);
    copy->SetActive(true);
    return copy->Components()[place];
}

namespace {

template <class T> void CallAll(std::vector<T*> Container::EntryPoints::*list, void (T::*call)()) {
    Container::EntryPoints::ForAll(
        [=](Container::EntryPoints& points) { points.ForEach(points.*list, [=](T& service) { (service.*call)(); }); });
}

const ResetHook s_reset{[] {
    Container::EntryPoints::All().clear();
    s_notInitialized = nullptr;
}};
const FrameHook s_start{FramePhase::Start,
                        [] { Container::EntryPoints::ForAll([](Container::EntryPoints& points) { points.Start(); }); }};
const FrameHook s_tick{FramePhase::Tick, [] { CallAll(&Container::EntryPoints::Tickables, &ITickable::Tick); }};
const FrameHook s_lateTick{FramePhase::LateTick,
                           [] { CallAll(&Container::EntryPoints::LateTickables, &ILateTickable::LateTick); }};
const FrameHook s_fixedTick{FramePhase::FixedTick,
                            [] { CallAll(&Container::EntryPoints::FixedTickables, &IFixedTickable::FixedTick); }};

}  // namespace

}  // namespace engine
