#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/base/Each.h"
#include "engine/container/Injection.h"  // authored objects may have a Construct

// Each type is described once. The class declares it, its source lists the class's own members:
//   struct SkillState { SkillId Id; int Level = 0;  DESCRIBED(SkillState) };   header, last line of the class
//   DESCRIBE(SkillState, Id, Level)                                           source, same namespace
//   DESCRIBE_DERIVED(CharacterState, SkillOwnerState, Id, Level)              source, when the base has members too
//   DESCRIBE_ENUM(Rarity, None, Common, Uncommon)                             header, after the enumeration
//   DESCRIBE_FOREIGN(glm::vec3, x, y, z)                                      a library's type, in namespace engine
// The saved game, the configuration's JSON, templates, windows, deep copies and the debug panel use these tables.
//
// A private member _isHidden is called IsHidden in data. A class may have `void AfterRead()`, which checks values read
// from a save, and `void AfterLoad()`, which fills in anything authored content may leave out. A class with `using
// ListItem = T` and a member `std::vector<T> Items` is a plain list in data.

namespace engine {

class IObjectResolver;
struct Type;

enum class TypeKind : std::uint8_t {
    Plain,  // only its class is known
    Bool,
    Integer,
    Float,
    Floats,  // vectors, quaternions
    Text,
    Enum,
    Id,
    Record,
    List,
    Map,
    Optional,
    Pointer,    // to an asset, a node or a component
    Reference,  // the same as Ref<T>
    Owner,      // unique_ptr, Owned, shared_ptr
};

struct EnumValue {
    std::string_view Name;
    std::int64_t Value;
};
struct Member {
    std::string_view Name;
    const Type& (*GetType)();
    std::size_t Offset;
};

/// How to reach the contents of a list, map, optional or pointer. `At` and the like give addresses.
struct HolderAccess {
    const Type& (*Element)() = nullptr;
    const Type& (*Key)() = nullptr;                        // of a map
    std::size_t (*Count)(const void* list) = nullptr;      // lists and maps
    void* (*At)(void* list, std::size_t index) = nullptr;  // element, or a map's value
    const void* (*KeyAt)(const void* map, std::size_t index) = nullptr;
    void (*Resize)(void* list, std::size_t count) = nullptr;  // throws for a fixed-length list of another length
    void* (*Put)(void* map, const void* key) = nullptr;       // the value of that key, added if new
    void* (*MakeKey)() = nullptr;
    void (*FreeKey)(void* key) = nullptr;
    void (*Clear)(void* map) = nullptr;
    void* (*Get)(void* holder) = nullptr;               // the object held, as Element; nullptr: none
    void (*Set)(void* holder, void* object) = nullptr;  // `object` is given as Element; owners take ownership
    void* (*Fill)(void* optional) = nullptr;            // with a new value
    bool IsConst = false;  // a pointer to something that its holder only reads: an asset or template
    void (*Share)(void* holder, const void* other) = nullptr;  // shares the other one's object
};

/// What can be done with objects of a class.
struct ClassAccess {
    void* (*Make)() = nullptr;  // nullptr: abstract, or without a default constructor
    void (*Free)(void* object) = nullptr;
    const std::type_info& (*InfoOf)(const void* object) = nullptr;  // the actual class of a polymorphic object
    void* (*WholeOf)(void* object) = nullptr;
    void (*Throw)(void* object) = nullptr;
    void* (*Catch)(void (*thrower)(void*), void* object) = nullptr;
    bool (*Catches)(void (*thrower)(void*)) = nullptr;  // whether objects of the thrower's class are of this class too
    void (*AfterRead)(void* object) = nullptr;
    void (*AfterLoad)(void* object) = nullptr;
    Injector Inject = nullptr;
    const void* (*Component)() = nullptr;  // a component's ComponentClass
    bool IsPolymorphic = false;
};

struct Type {
    std::string_view Name() const;            // short: "SkillState"
    std::string_view FullName() const;        // with its namespace, dotted
    std::span<const Member> Members() const;  // its own first, then the base's
    std::span<const EnumValue> Values() const;
    void* Create() const;  // throws if it can't be made
    /// "" if there is no such value.
    std::string_view NameOfValue(std::int64_t value) const;
    std::int64_t IntegerAt(const void* value) const;  // for whole numbers and enumerations

    /// The actual type of an object given as this type; this type if that is unknown or not described.
    const Type& TypeOfObject(const void* object) const;
    /// Casts an object given as this type to another of its types; nullptr if it doesn't have that one.
    void* As(const Type& other, void* object) const;

    TypeKind Kind = TypeKind::Plain;
    bool IsSigned = false;
    bool IsDescribed = false;
    std::uint32_t Size = 0;
    const char* Signature = "";
    const std::type_info& (*Info)() = nullptr;
    const HolderAccess* Holder = nullptr;
    const ClassAccess* Class = nullptr;
    std::span<const EnumValue> (*EnumValues)() = nullptr;
    const Member* OwnMembers = nullptr;
    std::size_t OwnCount = 0;
    const Type& (*Base)() = nullptr;  // a base with members
    std::ptrdiff_t (*BaseOffset)() = nullptr;

private:
    mutable std::span<const Member> _members{};
    mutable std::string_view _name{};
    mutable std::string_view _fullName{};
    mutable bool _isFlat = false;
};

/// The one type of that short name that can be used as `declared`; throws if there are two, nullptr: none.
const Type* FindType(std::string_view shortName, const Type& declared);
/// The one type of that short name, whatever it can be used as.
const Type* FindType(std::string_view shortName);
bool CanStandFor(const Type& type, const Type& declared);
/// A described type by its typeid; nullptr if it isn't described.
const Type* FindType(const std::type_info& info);
bool RegisterType(const Type& (*describe)());

// ---- building the tables

[[noreturn]] void ThrowFixedLength(std::size_t is, std::size_t wanted);

template <class T> constexpr const char* TypeSignature() { return __PRETTY_FUNCTION__; }
template <class T> const Type& TypeOf();
template <class T> struct Foreign;  // DESCRIBE_FOREIGN specialises it

template <class T>
concept IsDescribedClass = requires { typename T::DescribedClass; } && std::is_same_v<typename T::DescribedClass, T>;
template <class T>
concept IsTextId = requires(const T& id) {
    id.IsMissing();
    T::WithoutValue();
};
template <class T>
concept IsFloats = requires {
    T::length();
    requires std::is_same_v<typename T::value_type, float>;
};
template <class T>
concept IsListAsset = requires(T& list) {
    typename T::ListItem;
    list.Items.size();
};
template <class T>
concept IsMap = requires(T& map) {
    typename T::Entry;
    map.Items();
};
template <class T>
concept IsList = requires(T& list) {
    typename T::value_type;
    list.data();
    list.size();
} && !std::is_same_v<T, std::string> && !std::is_same_v<T, std::string_view>;
template <class T>
concept IsOptional = requires(T& value) {
    typename T::value_type;
    value.emplace();
    value.has_value();
};
template <class T>
concept IsReference = requires(const T& ref) {
    ref.Get();
    ref.Hash();
};
template <class T>
concept IsOwner = requires(const T& owner) {
    typename T::element_type;
    owner.get();
};

template <class L> struct ListAccess {
    using Item = typename L::value_type;
    static L& Of(void* list) { return *static_cast<L*>(list); }
    static constexpr HolderAccess Make() {
        HolderAccess access;
        access.Element = &TypeOf<Item>;
        access.Count = [](const void* list) { return static_cast<const L*>(list)->size(); };
        access.At = [](void* list, std::size_t index) -> void* {
            return const_cast<std::remove_const_t<Item>*>(Of(list).data() + index);
        };
        access.Resize = [](void* list, std::size_t count) {
            if constexpr (requires { Of(list).resize(count); }) {
                Of(list).resize(count);
            } else if (Of(list).size() != count) {
                ThrowFixedLength(Of(list).size(), count);
            }
        };
        return access;
    }
    static constexpr HolderAccess Table = Make();
};
template <class A> struct ListAssetAccess {
    using Items = decltype(A::Items);
    static void* Of(const void* asset) { return const_cast<Items*>(&static_cast<const A*>(asset)->Items); }
    static constexpr HolderAccess Make() {
        HolderAccess access;
        access.Element = &TypeOf<typename A::ListItem>;
        access.Count = [](const void* list) { return ListAccess<Items>::Table.Count(Of(list)); };
        access.At = [](void* list, std::size_t index) { return ListAccess<Items>::Table.At(Of(list), index); };
        access.Resize = [](void* list, std::size_t count) { ListAccess<Items>::Table.Resize(Of(list), count); };
        return access;
    }
    static constexpr HolderAccess Table = Make();
};
template <class M> struct MapAccess {
    using KeyType = std::remove_const_t<typename M::Entry::first_type>;
    static constexpr HolderAccess Make() {
        HolderAccess access;
        access.Element = &TypeOf<typename M::Entry::second_type>;
        access.Key = &TypeOf<KeyType>;
        access.Count = [](const void* map) { return static_cast<const M*>(map)->Items().size(); };
        access.At = [](void* map, std::size_t index) -> void* { return &static_cast<M*>(map)->Items()[index].second; };
        access.KeyAt = [](const void* map, std::size_t index) -> const void* {
            return &static_cast<const M*>(map)->Items()[index].first;
        };
        access.Put = [](void* map, const void* key) -> void* {
            return &(*static_cast<M*>(map))[*static_cast<const KeyType*>(key)];
        };
        access.MakeKey = []() -> void* { return new KeyType(); };
        access.FreeKey = [](void* key) { delete static_cast<KeyType*>(key); };
        access.Clear = [](void* map) { static_cast<M*>(map)->Clear(); };
        return access;
    }
    static constexpr HolderAccess Table = Make();
};
template <class O> struct OptionalAccess {
    static constexpr HolderAccess Make() {
        HolderAccess access;
        access.Element = &TypeOf<typename O::value_type>;
        access.Get = [](void* holder) -> void* {
            auto& value = *static_cast<O*>(holder);
            return value.has_value() ? &*value : nullptr;
        };
        access.Fill = [](void* holder) -> void* { return &static_cast<O*>(holder)->emplace(); };
        access.Clear = [](void* holder) { static_cast<O*>(holder)->reset(); };
        return access;
    }
    static constexpr HolderAccess Table = Make();
};
/// P is T*, Ref<T>, a unique_ptr or a shared_ptr.
template <class P, class T> struct PointerAccess {
    using Object = std::remove_const_t<T>;
    static constexpr HolderAccess Make() {
        HolderAccess access;
        access.Element = &TypeOf<Object>;
        access.IsConst = std::is_const_v<T>;
        access.Get = [](void* holder) -> void* {
            P& pointer = *static_cast<P*>(holder);
            if constexpr (std::is_pointer_v<P>) {
                return const_cast<Object*>(pointer);
            } else if constexpr (IsReference<P>) {
                return const_cast<Object*>(pointer.Get());
            } else {
                return const_cast<Object*>(pointer.get());
            }
        };
        access.Set = [](void* holder, void* object) { *static_cast<P*>(holder) = P(static_cast<T*>(object)); };
        if constexpr (std::is_copy_assignable_v<P>) {
            access.Share = [](void* holder, const void* other) {
                *static_cast<P*>(holder) = *static_cast<const P*>(other);
            };
        }
        return access;
    }
    static constexpr HolderAccess Table = Make();
};

template <class T> struct ClassAccessOf {
    static constexpr ClassAccess Make() {
        ClassAccess access;
        access.IsPolymorphic = std::is_polymorphic_v<T>;
        if constexpr (requires { ComponentRecordOf(static_cast<T*>(nullptr)); }) {
            access.Component = []() -> const void* { return ComponentRecordOf(static_cast<T*>(nullptr)); };
        } else {
            if constexpr (requires { new T(); }) {
                access.Make = []() -> void* { return new T(); };
                access.Free = [](void* object) { delete static_cast<T*>(object); };
            }
            if constexpr (requires { &T::Construct; }) access.Inject = InjectorOf<T>();
        }
        if constexpr (std::is_polymorphic_v<T>) {
            access.InfoOf = [](const void* object) -> const std::type_info& {
                return typeid(*static_cast<const T*>(object));
            };
            access.WholeOf = [](void* object) { return dynamic_cast<void*>(static_cast<T*>(object)); };
            access.Throw = [](void* object) { throw static_cast<T*>(object); };
            access.Catch = [](void (*thrower)(void*), void* object) -> void* {
                try {
                    thrower(object);
                } catch (T* caught) {
                    return caught;
                } catch (...) {
                }
                return nullptr;
            };
            access.Catches = [](void (*thrower)(void*)) {
                try {
                    thrower(nullptr);
                } catch (T*) {
                    return true;
                } catch (...) {
                }
                return false;
            };
        }
        if constexpr (requires(T& object) { object.AfterRead(); }) {
            access.AfterRead = [](void* object) { static_cast<T*>(object)->AfterRead(); };
        }
        if constexpr (requires(T& object) { object.AfterLoad(); }) {
            access.AfterLoad = [](void* object) { static_cast<T*>(object)->AfterLoad(); };
        }
        return access;
    }
};

template <class T> constexpr Type MakePlainType() {
    Type type;
    type.Signature = TypeSignature<T>();
    type.Size = sizeof(T);
    type.Info = []() -> const std::type_info& { return typeid(T); };
    if constexpr (std::is_same_v<T, bool>) {
        type.Kind = TypeKind::Bool;
    } else if constexpr (std::is_integral_v<T>) {
        type.Kind = TypeKind::Integer;
        type.IsSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_floating_point_v<T>) {
        type.Kind = TypeKind::Float;
    } else if constexpr (std::is_enum_v<T>) {
        type.Kind = TypeKind::Enum;
        type.IsSigned = std::is_signed_v<std::underlying_type_t<T>>;
        type.EnumValues = [] { return EnumValuesOf(T{}); };  // missing: DESCRIBE_ENUM after the enumeration
    } else if constexpr (std::is_same_v<T, std::string>) {
        type.Kind = TypeKind::Text;
    } else if constexpr (std::is_pointer_v<T>) {
        type.Kind = TypeKind::Pointer;
        type.Holder = &PointerAccess<T, std::remove_pointer_t<T>>::Table;
    } else if constexpr (IsTextId<T>) {
        type.Kind = TypeKind::Id;
    } else if constexpr (IsReference<T>) {
        type.Kind = TypeKind::Reference;
        type.Holder = &PointerAccess<T, std::remove_pointer_t<decltype(std::declval<const T&>().Get())>>::Table;
    } else if constexpr (IsOwner<T>) {
        type.Kind = TypeKind::Owner;
        type.Holder = &PointerAccess<T, typename T::element_type>::Table;
    } else if constexpr (IsOptional<T>) {
        type.Kind = TypeKind::Optional;
        type.Holder = &OptionalAccess<T>::Table;
    } else if constexpr (IsMap<T>) {
        type.Kind = TypeKind::Map;
        type.Holder = &MapAccess<T>::Table;
    } else if constexpr (IsList<T>) {
        type.Kind = TypeKind::List;
        type.Holder = &ListAccess<T>::Table;
    } else if constexpr (IsFloats<T>) {
        type.Kind = TypeKind::Floats;
    } else if constexpr (IsListAsset<T>) {
        type.Kind = TypeKind::List;
        type.Holder = &ListAssetAccess<T>::Table;
    }
    return type;
}

template <class T> struct PlainType {
    static constexpr ClassAccess Access = [] {
        if constexpr (std::is_class_v<T>) {
            return ClassAccessOf<T>::Make();
        } else {
            return ClassAccess{};
        }
    }();
    static constinit inline Type Table = [] {
        Type type = MakePlainType<T>();
        if (std::is_class_v<T>) type.Class = &Access;
        return type;
    }();
};

template <class T> const Type& TypeOf() {
    if constexpr (IsDescribedClass<T>) {
        return T::Describe();
    } else if constexpr (requires { Foreign<T>::Describe(); }) {
        return Foreign<T>::Describe();
    } else {
        return PlainType<T>::Table;
    }
}

template <class T, class Base>
constexpr Type MakeRecord(const Member* members, std::size_t count, const ClassAccess* access) {
    Type type = MakePlainType<T>();
    if (type.Kind == TypeKind::Plain || type.Kind == TypeKind::Floats) type.Kind = TypeKind::Record;
    type.IsDescribed = true;
    type.Class = access;
    type.OwnMembers = members;
    type.OwnCount = count;
    if constexpr (!std::is_void_v<Base>) {
        type.Base = &TypeOf<Base>;
        type.BaseOffset = []() -> std::ptrdiff_t {
            auto* self = reinterpret_cast<T*>(std::uintptr_t{4096});
            return reinterpret_cast<char*>(static_cast<Base*>(self)) - reinterpret_cast<char*>(self);
        };
    }
    return type;
}

/// The name of an enumeration's value; "" if there is no such value.
template <class Enum>
    requires std::is_enum_v<Enum>
std::string NameOf(Enum value) {
    return std::string(TypeOf<Enum>().NameOfValue(static_cast<std::int64_t>(value)));
}

}  // namespace engine

#define ENGINE_JOIN_(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define ENGINE_MEMBER(Self, x) {#x, &engine::TypeOf<std::remove_cv_t<decltype(Self::x)>>, offsetof(Self, x)},
#define ENGINE_ENUM_VALUE(Self, x) {#x, static_cast<std::int64_t>(Self::x)},
#define ENGINE_RECORD(Self, Base, ...)                                                                           \
    static constexpr engine::Member members[] = {ENGINE_EACH(ENGINE_MEMBER, Self, __VA_ARGS__){{}, nullptr, 0}}; \
    static constexpr engine::ClassAccess access = engine::ClassAccessOf<Self>::Make();                           \
    static constinit engine::Type type =                                                                         \
        engine::MakeRecord<Self, Base>(members, sizeof(members) / sizeof(*members) - 1, &access);                \
    return type;

#define DESCRIBED(Self)          \
public:                          \
    using DescribedClass = Self; \
    static const engine::Type& Describe();
#define DESCRIBE_DERIVED(Self, Base, ...)                                                         \
    const engine::Type& Self::Describe() { ENGINE_RECORD(Self, Base __VA_OPT__(, ) __VA_ARGS__) } \
    [[maybe_unused]] static const bool ENGINE_JOIN(s_described, __COUNTER__) = engine::RegisterType(&Self::Describe);
#define DESCRIBE(Self, ...) DESCRIBE_DERIVED(Self, void __VA_OPT__(, ) __VA_ARGS__)
#define DESCRIBE_ENUM(Self, ...)                                                                           \
    [[maybe_unused]] inline std::span<const engine::EnumValue> EnumValuesOf(Self) {                        \
        static constexpr engine::EnumValue values[] = {ENGINE_EACH(ENGINE_ENUM_VALUE, Self, __VA_ARGS__)}; \
        return values;                                                                                     \
    }
#define DESCRIBE_FOREIGN(Self, ...)                                                            \
    template <> struct Foreign<Self> {                                                         \
        static const Type& Describe() { ENGINE_RECORD(Self, void __VA_OPT__(, ) __VA_ARGS__) } \
    };
