#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Trees of objects as JSON, in content/templates/ (one root) and content/scenes/ (a list of roots):
//   {"name": "Barrel", "layer": "Destroyable", "tag": "Prop", "active": true,
//    "position": [0, 1, 0], "rotation": [0, 90, 0], "scale": [1, 1, 1],
//    "components": [{"$type": "BoxCollider", "Size": [1, 1, 1]}],
//    "children": [{"template": "Lamp", "position": [0, 2, 0]}]}
// Everything but the name may be left out. "template" starts with a copy of that template; its components get the
// listed fields, and so do children of the same name. For a field that points to a node or component, the text is the
// node's path in the file: "Barrel/Lid". If such a field isn't set, it gets the node with the field's own name below
// its object, or a component of its own object; if there is none, that is an error for a T* and leaves a Ref<T> empty.
// A const pointer refers to an asset or a template, by name.
struct Templates {
    /// The template itself: never active, only for copying. Throws if there is none.
    static const SceneObject& Load(std::string_view name);
    static const SceneObject* TryLoad(std::string_view name);

    static SceneObject* Make(std::string_view name, Transform* parent = nullptr, bool active = true);
    static SceneObject* Make(const SceneObject& source, Vector3 position, Quaternion rotation,
                             Transform* parent = nullptr, bool active = true);
    /// Copies the template of this component, and returns the copy's counterpart of it.
    template <class T> static T* MakeWith(const T& component, Transform* parent = nullptr, bool active = true) {
        const auto& source = dynamic_cast<const Component&>(component);
        SceneObject* copy = SceneObject::Clone(source.Object(), parent, active);
        return dynamic_cast<T*>(CounterpartOf(source, *copy));
    }

    /// The roots of a file, inactive; `wasActive` says which ones are meant to be active.
    static std::vector<SceneObject*> Read(std::string_view text, std::string file, std::vector<bool>& wasActive);

    /// Fills the empty fields of a described component that refer to nodes, by their names. Returns the missing ones,
    /// "Car.Motor is not set, …", or an empty text.
    static std::string FillReferences(Component& component, const Type& type);
    /// A node below the object, by its name or by "NAME/CHILD", or its component of the wanted type; nullptr: none.
    static void* FindBelow(SceneObject& object, std::string_view path, const Type& wanted);

private:
    static Component* CounterpartOf(const Component& component, SceneObject& copy);
};

}  // namespace engine
