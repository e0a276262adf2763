#pragma once
#include <array>
#include <cstddef>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Task.h"
#include "engine/program/Device.h"

namespace game {
using namespace engine;

struct IndexOutOfRangeError : Error {
    using Error::Error;
};

struct NativeArrayUtility {
    static void CheckIndexInRange(int index, int length) {
        if (static_cast<unsigned>(index) < static_cast<unsigned>(length)) return;
        throw IndexOutOfRangeError(Format("Index {0} is out of range in container of '{1}' Length.", index, length));
    }
    template <class T> static T& ElementAt(std::span<T> array, int index) {  // unchecked
        return array[static_cast<std::size_t>(index)];
    }
};

struct ResourcesUtility {
    static Task<> UnloadUnusedAssets();  // returns unused memory to the system
};

struct ParticleSystemUtility {
    /// Makes particles start on a person's skin.
    static void SetSkinnedMesh(ParticleSystem& particleSystem, Renderer* meshRenderer) {
        particleSystem.Origin.Skin = meshRenderer;
    }
};

/// Finds members of objects by name.
struct ReflectionUtility {
    static const Type* FindType(std::string_view typeName) { return engine::FindType(typeName); }
    static bool IsGenericList(const Type& type) { return type.Kind == TypeKind::List; }
    /// Searches base classes too; if there is none, logs an error and returns nullptr.
    static const Member* FindInstanceField(const Type& type, std::string_view fieldName);
    template <class T> static T* GetInstanceField(auto& object, std::string_view fieldName) {
        const Type& type = TypeOf<std::remove_cvref_t<decltype(object)>>();
        const Member* field = FindInstanceField(type, fieldName);
        if (field == nullptr || &field->GetType() != &TypeOf<T>()) return nullptr;
        return reinterpret_cast<T*>(reinterpret_cast<char*>(&object) + field->Offset);
    }
    template <class T> static void SetInstanceField(auto& object, std::string_view fieldName, T value) {
        if (T* field = GetInstanceField<T>(object, fieldName)) *field = std::move(value);
    }
};

/// This program's memory use, in whole megabytes.
struct RuntimeMemoryUtility {
    static int HeapSize() { return Device::InMegabytes(Device::HeapMemory()); }
    static int FreeHeap() { return Device::InMegabytes(Device::HeapMemory() - Device::UsedHeapMemory()); }
    static int ReservedMemory() { return Device::InMegabytes(Device::UsedMemory()); }
    static int FreeReservedMemory() { return Device::InMegabytes(Device::UsedMemory() - Device::UsedHeapMemory()); }
};

}  // namespace game
