#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace engine {

class SceneObject;

/// Authored objects, each a JSON file below content/ that starts with "$type". An asset is known by its file's name,
/// without folder and ending; where two of fitting classes have one name, by as much of the folder as tells them apart.
/// It is loaded at first use, shared, compared by its address, and lives until the program ends. A file in
/// content/templates/ is a tree of objects: see engine/scene/Templates.h.
struct Assets {
    template <class T> static T* Load(std::string_view name) { return static_cast<T*>(Load(TypeOf<T>(), name)); }
    template <class T> static T* TryLoad(std::string_view name) { return static_cast<T*>(TryLoad(TypeOf<T>(), name)); }
    /// All assets that are a T, loaded, in the order of their paths.
    template <class T> static std::vector<T*> LoadAll() { return As<T>(LoadAll(TypeOf<T>())); }
    /// Those that are whole. The log names the others.
    template <class T> static std::vector<T*> LoadReadable() { return As<T>(LoadReadable(TypeOf<T>())); }
    /// Registers an asset that was made in code, so that others can name it.
    template <class T> static void Add(std::string name, T& asset) { Add(std::move(name), TypeOf<T>(), &asset); }

    static void* Load(const Type& type, std::string_view name);  // an error when there is none
    static void* TryLoad(const Type& type, std::string_view name);
    static std::vector<void*> LoadAll(const Type& type);
    static std::vector<void*> LoadReadable(const Type& type);
    static void Add(std::string name, const Type& type, void* asset);
    /// "" for what is no asset.
    static std::string_view NameOf(const void* asset);

private:
    template <class T> static std::vector<T*> As(const std::vector<void*>& assets) {
        std::vector<T*> typed;
        for (void* asset : assets) typed.push_back(static_cast<T*>(asset));
        return typed;
    }
};

}  // namespace engine
