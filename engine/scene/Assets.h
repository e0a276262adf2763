#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace engine {

class SceneObject;

/// Authored objects, each a JSON file in content/ that starts with "$type". An asset is named after its file, without
/// folder and extension; if two of matching classes share a name, enough of the folder has to be added to tell them
/// apart. It is loaded on first use, shared, compared by its address, and lives until the program ends. A file in
/// content/templates/ is a tree of objects: see engine/scene/Templates.h.
struct Assets {
    template <class T> static T* Load(std::string_view name) { return static_cast<T*>(Load(TypeOf<T>(), name)); }
    template <class T> static T* TryLoad(std::string_view name) { return static_cast<T*>(TryLoad(TypeOf<T>(), name)); }
    /// Loads all assets that are a T, in the order of their paths.
    template <class T> static std::vector<T*> LoadAll() { return As<T>(LoadAll(TypeOf<T>())); }
    /// Only the readable ones. The log names the others.
    template <class T> static std::vector<T*> LoadReadable() { return As<T>(LoadReadable(TypeOf<T>())); }
    /// Registers an asset made in code, so that others can refer to it by name.
    template <class T> static void Add(std::string name, T& asset) { Add(std::move(name), TypeOf<T>(), &asset); }

    static void* Load(const Type& type, std::string_view name);  // throws if there is none
    static void* TryLoad(const Type& type, std::string_view name);
    static std::vector<void*> LoadAll(const Type& type);
    static std::vector<void*> LoadReadable(const Type& type);
    static void Add(std::string name, const Type& type, void* asset);
    /// "" if it isn't an asset.
    static std::string_view NameOf(const void* asset);

private:
    template <class T> static std::vector<T*> As(const std::vector<void*>& assets) {
        std::vector<T*> typed;
        for (void* asset : assets) typed.push_back(static_cast<T*>(asset));
        return typed;
    }
};

}  // namespace engine
