/*
 * Turns JSON into inactive node trees, keeps one tree per template name on a hidden shelf, and
 * makes objects by cloning such trees. Reading takes three passes: create all nodes and
 * components, read the fields from remembered places in the text, then fill pointers that are
 * still null by matching field names to node names. Cloning takes two: create all twins, then
 * deep-copy the fields and turn pointers into the source tree towards the copy. So a field may
 * refer to an object that comes later. A template may name another, which is loaded and cloned
 * while the outer one is being read.
 */
#include "engine/scene/Templates.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <unordered_map>

#include "engine/base/DeepCopy.h"
#include "engine/base/Errors.h"
#include "engine/base/JsonReader.h"
#include "engine/base/Ref.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/storage/Content.h"

namespace engine {
namespace {

/// A node's transform, including a canvas's, which has its own class.
bool IsPlace(const Type& type) {
    static auto& known = *new std::unordered_map<const Type*, bool>;
    // One lookup both finds a known answer and makes room for a new one, so CanStandFor is asked
    // once per type.
    auto [found, isNew] = known.try_emplace(&type);
    if (isNew) found->second = CanStandFor(type, TypeOf<Transform>());
    return found->second;
}

/// Whether a pointer to this type refers to a node or component of a tree, rather than to an asset.
bool IsPartOfTree(const Type& type) {
    if (type.Info() == typeid(SceneObject) || IsPlace(type)) return true;
    if (type.Info() == typeid(Component)) return true;
    static auto& known = *new std::unordered_map<const Type*, bool>;
    auto found = known.find(&type);
    if (found != known.end()) return found->second;
    return known[&type] = CanStandFor(type, TypeOf<Component>());
}

/// An interface that a component may have: it isn't a mistake if none does.
bool MayBePart(const Type& type) { return type.Class != nullptr && type.Class->IsPolymorphic; }

/// Returns, as `wanted`, the node or its first matching component.
void* PartOf(SceneObject& object, const Type& wanted) {
    if (wanted.Info() == typeid(SceneObject)) return &object;
    if (wanted.Info() == typeid(Transform)) return &object.GetTransform();
    // Any other place class is answered with the UiTransform, which is null outside a canvas.
    if (IsPlace(wanted)) return object.GetUiTransform();
    for (Component* component : object.Components()) {
        if (void* found = TypeOf<Component>().As(wanted, component)) return found;
    }
    return nullptr;
}

/// A field "_mapView" also refers to a node named after its component, "MapView".
bool IsNamed(std::string_view node, std::string_view field) {
    if (field.starts_with('_') && !node.starts_with('_')) field.remove_prefix(1);
    if (node.size() != field.size() || node.empty()) return false;
    // Only the first letter ignores case: "_mapView" fits "MapView" and "mapView", but not
    // "Mapview". The check for an empty name above makes node[0] valid.
    return std::toupper(static_cast<unsigned char>(node[0])) == std::toupper(static_cast<unsigned char>(field[0])) &&
           node.substr(1) == field.substr(1);
}

void* FindNamed(SceneObject& object, std::string_view name, const Type& wanted) {
    for (int i = 0; i < object.GetTransform().ChildCount(); ++i) {
        SceneObject& child = object.GetTransform().Child(i)->Object();
        if (IsNamed(child.Name(), name)) {
            // A node with the right name but without the wanted part doesn't end the search, which
            // goes on below it and among its siblings.
            if (void* found = PartOf(child, wanted)) return found;
        }
        auto components = child.Components();
        // Such a child can be found by its own name, but the nodes below it stay closed to a
        // search that starts further up.
        if (std::any_of(components.begin(), components.end(), [](Component* c) { return c->OwnsNames(); })) continue;
        if (void* found = FindNamed(child, name, wanted)) return found;
    }
    return nullptr;
}

/// Reads one file: first all objects, then the fields, as these may refer to any of the objects.
class TreeReader : JsonReferences {
public:
    TreeReader(std::string_view text, std::string file) : _reader(text, std::move(file), this) {}

    // The returned roots are still inactive. wasActive gets their flags in the same order, for the
    // caller to apply once the trees are where they belong.
    std::vector<SceneObject*> Read(std::vector<bool>& wasActive) {
        try {
            if (_reader.Peek() == JsonReader::Kind::List) {
                _reader.BeginList();
                while (_reader.NextItem()) ReadRoot(wasActive);
            } else {
                ReadRoot(wasActive);
            }
            _reader.ReadEnd();
            // References written in the file are set first, as the second loop fills only pointers
            // that are still null. Both loops need all nodes and components to exist.
            for (const Fields& fields : _fields) ReadFields(fields);
            for (const Fields& fields : _fields) FillReferences(fields);
        } catch (...) {
            // A root enters _roots before its members are read, so a half-built tree is removed
            // too.
            for (SceneObject* root : _roots) root->DestroyNow();
            throw;
        }
        return _roots;
    }

private:
    struct Fields {
        Component* Of;
        const Type* Class;
        // The place just after the "$type" value, from which NextKey goes on with the component's
        // first field.
        JsonReader::Place Where;
    };

    void ReadRoot(std::vector<bool>& wasActive) {
        bool active = true;
        ReadObject(nullptr, active);
        wasActive.push_back(active);
    }

    static SceneObject* FindChild(const Transform* parent, int count, std::string_view name) {
        // A root has no parent, but it comes with a count of 0, so the null pointer isn't used.
        for (int i = 0; i < count; ++i) {
            SceneObject& child = parent->Child(i)->Object();
            if (child.Name() == name) return &child;
        }
        return nullptr;
    }

    // The members that create the object come first, whatever their order in the file. The first `known` children of
    // the parent come from its template: naming one of them changes it.
    SceneObject* ReadObject(Transform* parent, bool& active, int known = 0) {
        const JsonReader::Place start = _reader.Here();
        SceneObject* object = MakeObject(parent, active, known);
        if (parent == nullptr) _roots.push_back(object);
        // Back to the start for a second walk over the same members. MakeObject has used the name
        // and template, so these are skipped now.
        _reader.GoTo(start);
        _reader.BeginObject();
        std::string key;
        while (_reader.NextKey(key)) {
            if (key == "name" || key == "template") {
                _reader.Skip();
            } else if (key == "active") {
                active = _reader.ReadBool();
            } else {
                ReadMember(*object, key);
            }
        }
        return object;
    }

    // There are three cases: a clone of a template, a child that the parent's template already
    // brought, or a new node. The first two pass on the flag of their source through `active`,
    // which an "active" member in the file then overrides; a new node leaves the caller's true.
    SceneObject* MakeObject(Transform* parent, bool& active, int known) {
        std::string key, name = "Object", source;
        bool hasName = false;
        _reader.BeginObject();
        while (_reader.NextKey(key)) {
            if (key == "name") {
                name = _reader.ReadText();
                hasName = true;
            } else if (key == "template") {
                source = _reader.ReadText();
                // Asked here so that the error points to this spot in the file. Load below then
                // finds the template already kept.
                if (Templates::TryLoad(source) == nullptr) _reader.Fail("there is no template \"" + source + "\"");
            } else {
                _reader.Skip();
            }
        }
        if (!source.empty()) {
            const SceneObject& original = Templates::Load(source);
            SceneObject* object = SceneObject::Clone(original, parent, false);
            object->SetName(hasName ? name : original.Name());
            active = original.IsActive();
            return object;
        }
        SceneObject* object = hasName ? FindChild(parent, known, name) : nullptr;
        if (object == nullptr) return SceneObject::Create(name, parent, false);
        active = object->IsActive();
        return object;
    }

    void ReadMember(SceneObject& object, std::string_view key) {
        Transform& transform = object.GetTransform();
        if (key == "layer") {
            // This reaches the children that exist by now, such as those of a template. A child
            // that gives its own layer later keeps that one.
            object.SetLayerOfAll(ReadLayer());
        } else if (key == "tag") {
            object.SetTag(_reader.ReadText());
        } else if (key == "position") {
            transform.SetLocalPosition(ReadOr(Vector3{0}));
        } else if (key == "rotation") {
            transform.SetLocalRotation(ReadOr(Quaternion{1, 0, 0, 0}));
        } else if (key == "scale") {
            // A single number scales all axes alike: 2 gives (2, 2, 2). Otherwise, what the file
            // leaves out stays 1.
            const bool isEven = _reader.Peek() == JsonReader::Kind::Number;
            transform.SetLocalScale(isEven ? Vector3(static_cast<float>(_reader.ReadNumber())) : ReadOr(Vector3{1}));
        } else if (key == "components") {
            _reader.BeginList();
            while (_reader.NextItem()) ReadComponent(object);
        } else if (key == "children") {
            // Counted before the list is read, so only the template's children can be changed by
            // name. If the template brought two children and the list names "Lamp" twice without
            // either being called that, two new nodes are made.
            const int known = transform.ChildCount();
            _reader.BeginList();
            while (_reader.NextItem()) {
                bool isActive = true;
                SceneObject* child = ReadObject(&transform, isActive, known);
                // The root is still inactive, so this only sets the flag and no hook runs.
                child->SetActive(isActive);
            }
        } else if (!transform.ReadField(key, _reader)) {
            _reader.Fail("an object has no member \"" + std::string(key) + "\"");
        }
    }

    template <class T> T ReadOr(T value) {  // for members that the file may leave out
        _reader.Read(value);
        return value;
    }

    int ReadLayer() {
        // The range isn't checked here; SetLayer throws for a number outside 0 to 31.
        if (_reader.Peek() == JsonReader::Kind::Number) return static_cast<int>(_reader.ReadNumber());
        std::string name = _reader.ReadText();
        int layer = LayerByName(name);
        if (layer < 0) _reader.Fail("there is no layer \"" + name + "\"");
        return layer;
    }

    void ReadComponent(SceneObject& object) {
        std::string key;
        _reader.BeginObject();
        if (!_reader.NextKey(key) || key != "$type") {
            // The class has to come first, because the place stored for the later passes begins
            // right after it.
            _reader.Fail("a component starts with \"$type\" and the name of its class");
        }
        std::string name = _reader.ReadText();
        const Type* type = FindType(name, TypeOf<Component>());
        if (type == nullptr) _reader.Fail("there is no component \"" + name + "\"");
        if (type->Class->Component == nullptr) _reader.Fail(name + " is abstract");
        const auto& kind = *static_cast<const ComponentClass*>(type->Class->Component());
        // Only a component from a template is changed; if the file lists two of a kind, there are two.
        Component* component = nullptr;
        for (Component* known : object.Components()) {
            // _fields lists the components this file has already named. One that isn't in it came
            // with a cloned template, as that was read by a TreeReader of its own.
            bool isNew = std::any_of(_fields.begin(), _fields.end(), [&](const Fields& f) { return f.Of == known; });
            if (&known->Class() == &kind && !isNew) component = known;
        }
        // The node is inactive, so adding doesn't run OnCreated before the fields are read.
        if (component == nullptr) component = object.Add(kind);
        _fields.push_back({component, type, _reader.Here()});
        while (_reader.NextKey(key)) _reader.Skip();
    }

    // Member offsets count from the start of the complete object, which needn't be where its
    // Component part begins.
    void* Whole(const Fields& fields) { return dynamic_cast<void*>(fields.Of); }

    void ReadFields(const Fields& fields) {
        _reader.GoTo(fields.Where);
        std::string key;
        while (_reader.NextKey(key)) {
            if (key == "enabled") {
                fields.Of->SetEnabled(_reader.ReadBool());
            } else if (!_reader.ReadMember(*fields.Class, Whole(fields), key)) {
                _reader.Fail(std::string(fields.Class->Name()) + " has no member \"" + key + "\"");
            }
        }
        // This runs before the pass that fills references by name, so such pointers may still be
        // null in AfterLoad.
        if (fields.Class->Class->AfterLoad != nullptr) fields.Class->Class->AfterLoad(Whole(fields));
    }

    void FillReferences(const Fields& fields) {
        std::string missing = Templates::FillReferences(*fields.Of, *fields.Class);
        if (missing.empty()) return;
        // Moves the reader back so that the error names the place of this component instead of
        // where reading last stopped.
        _reader.GoTo(fields.Where);
        _reader.Fail(missing);
    }

    void* Find(const Type& wanted, std::string_view text) override {
        // An interface may belong to a component or to an asset.
        void* found = IsPartOfTree(wanted) ? FindNode(wanted, text) : Assets::TryLoad(wanted, text);
        if (found != nullptr) return found;
        return IsPartOfTree(wanted) ? Assets::TryLoad(wanted, text) : FindNode(wanted, text);
    }

    void* FindNode(const Type& wanted, std::string_view path) {
        // "Car/Wheel" looks for "Wheel" below the root "Car", and "Car" alone means that root.
        // With a single root, "Wheel" works as well: no root has that name, so the whole path is
        // tried below the only one.
        std::string_view first = path.substr(0, path.find('/'));
        for (SceneObject* root : _roots) {
            if (root->Name() != first) continue;
            if (first.size() == path.size()) return PartOf(*root, wanted);
            Transform* node = root->GetTransform().Find(path.substr(first.size() + 1));
            if (node != nullptr) return PartOf(node->Object(), wanted);
        }
        if (_roots.size() != 1) return nullptr;
        Transform* node = _roots[0]->GetTransform().Find(path);  // a template's own name may be omitted
        return node == nullptr ? nullptr : PartOf(node->Object(), wanted);
    }

    JsonReader _reader;
    std::vector<SceneObject*> _roots;
    std::vector<Fields> _fields;
};

/// Where templates are kept: below a root that is never active, in a scene that searches skip.
Transform& Shelf() {
    static Ref<SceneObject> shelf;
    // The reference is null at first and again once the shelf has been destroyed, for example by a
    // reset; then a new one is made.
    if (shelf == nullptr) {
        shelf = SceneObject::Create("Templates", nullptr, false);
        shelf->MoveTo(Scene::Hidden());
    }
    return shelf->GetTransform();
}

}  // namespace

std::string Templates::FillReferences(Component& component, const Type& type) {
    void* whole = dynamic_cast<void*>(&component);
    for (const Member& member : type.Members()) {
        const Type& field = member.GetType();
        bool isPointer = field.Kind == TypeKind::Pointer;
        // Only pointers and references that can be written are filled; other members are left
        // alone.
        if ((!isPointer && field.Kind != TypeKind::Reference) || field.Holder->IsConst) continue;
        void* holder = static_cast<char*>(whole) + member.Offset;
        const Type& wanted = field.Holder->Element();
        // A value from the file or from a template wins over the search by name.
        if (field.Holder->Get(holder) != nullptr) continue;
        bool isPart = IsPartOfTree(wanted);
        if (!isPart && !MayBePart(wanted)) continue;
        SceneObject& object = component.Object();
        void* found = FindNamed(object, member.Name, wanted);
        // Each object has a node and a transform of its own, so falling back to them would hide
        // that the named node is missing. For components and interfaces, one on the same object
        // will do.
        if (found == nullptr && wanted.Info() != typeid(SceneObject) && wanted.Info() != typeid(Transform)) {
            found = PartOf(object, wanted);
            // A component whose own class fits the wanted type must not end up pointing to itself.
            if (found == TypeOf<Component>().As(wanted, &component)) found = nullptr;
        }
        if (found != nullptr) {
            // Only a plain pointer to a part of the tree is required. References and interfaces
            // may stay empty, and the returned text, empty on success, is the error for the caller
            // to report.
            field.Holder->Set(holder, found);
        } else if (isPointer && isPart) {
            return std::string(type.Name()) + "." + std::string(member.Name) +
                   " is not set, and there is no node of that name with a " + std::string(wanted.Name());
        }
    }
    return {};
}

void* Templates::FindBelow(SceneObject& object, std::string_view path, const Type& wanted) {
    if (!IsPartOfTree(wanted)) return nullptr;
    const std::size_t end = path.find('/');
    if (end == std::string_view::npos) return FindNamed(object, path, wanted);
    // For "Panel/Title", "Panel" may lie at any depth and follows the rules for field names, while
    // the rest is a path from there. The cast is valid because PartOf returns a Transform pointer
    // for exactly this type.
    const auto* first = static_cast<Transform*>(FindNamed(object, path.substr(0, end), TypeOf<Transform>()));
    Transform* node = first == nullptr ? nullptr : first->Find(path.substr(end + 1));
    return node == nullptr ? nullptr : PartOf(node->Object(), wanted);
}

std::vector<SceneObject*> Templates::Read(std::string_view text, std::string file, std::vector<bool>& wasActive) {
    return TreeReader(text, std::move(file)).Read(wasActive);
}

const SceneObject* Templates::TryLoad(std::string_view name) {
    struct Loaded {
        // Listed once, when the folder is first used; files that appear later aren't noticed.
        std::vector<std::string> Files = Content::Files("templates", ".json");
        std::map<std::string, Ref<SceneObject>, std::less<>> Objects;
    };
    static auto& folders = *new std::map<std::string, Loaded, std::less<>>;
    auto& [files, loaded] = folders[Content::Folder()];
    auto known = loaded.find(name);
    // A kept template may have been destroyed since, which leaves its reference null. Then it is
    // read again and replaces the old entry.
    if (known != loaded.end() && known->second != nullptr) return known->second.Get();
    // The slash makes the whole file name count: "Car" fits "templates/Car.json" but not
    // "templates/RaceCar.json". Subfolders don't matter, and the first match is taken.
    std::string ending = "/" + std::string(name) + ".json";
    auto path =
        std::find_if(files.begin(), files.end(), [&](const std::string& file) { return file.ends_with(ending); });
    if (path == files.end()) return nullptr;
    std::vector<bool> wasActive;
    // Reading may come back into this method for a template named inside. Adding to a map doesn't
    // move its other entries, so `files` and `loaded` stay valid.
    auto roots = Read(Content::Read(*path), "content/" + *path, wasActive);
    if (roots.size() != 1) throw Error("content/" + *path + " has " + std::to_string(roots.size()) + " roots, not one");
    SceneObject* object = roots.front();
    // It goes below the inactive shelf before it gets its own flag. The other way round, an active
    // template would turn on and run its hooks.
    object->GetTransform().SetParent(&Shelf(), false);
    object->SetActive(wasActive.front());
    // Stored only after success, so a template that failed to load is tried again next time.
    loaded.insert_or_assign(std::string(name), object);
    return object;
}

const SceneObject& Templates::Load(std::string_view name) {
    const SceneObject* found = TryLoad(name);
    if (found == nullptr) throw KeyNotFoundError("There is no template \"" + std::string(name) + "\"");
    return *found;
}

SceneObject* Templates::Make(std::string_view name, Transform* parent, bool active) {
    return SceneObject::Clone(Load(name), parent, active);
}

SceneObject* Templates::Make(const SceneObject& source, Vector3 position, Quaternion rotation, Transform* parent,
                             bool active) {
    SceneObject* copy = SceneObject::Clone(source, parent, false);
    // Placed while still inactive, so hooks that run on activation already find the final pose.
    copy->GetTransform().SetPose(position, rotation);
    copy->SetActive(active && source.IsActive());
    return copy;
}

Component* Templates::CounterpartOf(const Component& component, SceneObject& copy) {
    auto components = component.Object().Components();
    // Goes by position, which works because a clone adds its components in the order of the
    // source. `copy` must be the counterpart of the component's own object, with that order
    // unchanged.
    auto place = std::find(components.begin(), components.end(), &component) - components.begin();
    return copy.Components()[static_cast<std::size_t>(place)];
}

// ---- copies

namespace {

class TreeCopier : CopyTargets {
public:
    SceneObject* Copy(const SceneObject& source, Transform* parent) {
        SceneObject* copy = CopyNodes(source, parent);
        // Fields are copied once all twins exist, so a pointer to a later node finds its
        // counterpart. A class without a type description keeps what its constructor set.
        for (auto [from, to] : _components) {
            const Type* type = FindType(from->Class().Info);
            if (type != nullptr) DeepCopy(*type, dynamic_cast<const void*>(from), dynamic_cast<void*>(to), this);
        }
        return copy;
    }

private:
    SceneObject* CopyNodes(const SceneObject& source, Transform* parent) {
        SceneObject* copy = SceneObject::Create(source.Name(), parent, false);
        copy->SetTag(source.Tag());
        copy->SetLayer(source.Layer());
        copy->GetTransform().CopyFrom(source.GetTransform());
        _counterparts[&source] = copy;
        _counterparts[&source.GetTransform()] = &copy->GetTransform();
        for (const Component* component : source.Components()) {
            Component* twin = copy->Add(component->Class());
            twin->SetEnabled(component->IsEnabled());
            // Keyed by the start of the complete object, so that a pointer to any base or
            // interface of it leads to the same entry.
            _counterparts[dynamic_cast<const void*>(component)] = dynamic_cast<void*>(twin);
            _components.emplace_back(component, twin);
        }
        for (int i = 0; i < source.GetTransform().ChildCount(); ++i) {
            const SceneObject& child = source.GetTransform().Child(i)->Object();
            if (child.IsDoomed()) continue;
            // The new parent is inactive until Clone ends, so the child takes over its flag
            // without any hook running.
            CopyNodes(child, &copy->GetTransform())->SetActive(child.IsActive());
        }
        return copy;
    }

    void* Find(const Type& type, void* object) override {
        if (!IsPartOfTree(type) && !MayBePart(type)) return object;
        // A pointer to an interface may point into the middle of a component. If the whole begins
        // at 1000, the pointer is 1016 and the twin begins at 5000, the result is 5016. Pointers
        // to anything outside the copied tree are returned unchanged.
        void* whole = type.Class->WholeOf == nullptr ? object : type.Class->WholeOf(object);
        auto found = _counterparts.find(whole);
        if (found == _counterparts.end()) return object;
        // The original and the copy are of the same class, so the wanted type has the same offset in both.
        return static_cast<char*>(found->second) + (static_cast<char*>(object) - static_cast<char*>(whole));
    }

    std::unordered_map<const void*, void*> _counterparts;  // whole objects
    std::vector<std::pair<const Component*, Component*>> _components;
};

}  // namespace

SceneObject* SceneObject::Clone(const SceneObject& source, Transform* parent, bool active) {
    SceneObject* copy = TreeCopier().Copy(source, parent);
    // Hooks first run here, when the whole tree has its fields. The copy of an inactive source
    // stays inactive even if `active` is true.
    copy->SetActive(active && source.IsActive());
    return copy;
}

}  // namespace engine
