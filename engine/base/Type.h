#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <type_traits>

// Types are described once. The class declares it, its source lists the members, own ones only:
//   struct SkillState { SkillId Id; int Level = 0;  DESCRIBED(SkillState) };   header, last line of the class
//   DESCRIBE(SkillState, Id, Level)                                           source, same namespace
//   DESCRIBE_DERIVED(CharacterState, SkillOwnerState, Id, Level)              source, when the base has members too
//   DESCRIBE_ENUM(Rarity, None, Common, Uncommon)                             header, after the enumeration
//   DESCRIBE_FOREIGN(glm::vec3, x, y, z)                                      a library's type, in namespace engine
// The saved game, the configuration's JSON, templates, windows, deep copies and the debug panel walk this table.

namespace engine {

struct Type;
struct EnumValue {
    std::string_view Name;
    std::int64_t Value;
};
struct Member {
    std::string_view Name;
    const Type& (*GetType)();
    std::size_t Offset;
};
struct Type {
    std::string_view Name() const;      // short: "SkillState"
    std::string_view FullName() const;  // with its namespace, dotted
    std::span<const Member> Members() const;
    std::span<const EnumValue> Values() const;
    void* Create() const;
};

[[noreturn]] void Unwritten(const char* function);

template <class T> const Type& TypeOf() { Unwritten("TypeOf"); }

/// The one type of that short name that can stand where `declared` is asked for; two are an error.
const Type* FindType(std::string_view shortName, const Type& declared);

}  // namespace engine

// Until the real tables stand: the names to write against.
#define DESCRIBED(Self) \
public:                 \
    using DescribedClass = Self; \
    static const engine::Type& Describe();
#define DESCRIBE(Self, ...) \
    const engine::Type& Self::Describe() { engine::Unwritten(#Self "::Describe"); }
#define DESCRIBE_DERIVED(Self, Base, ...) DESCRIBE(Self, __VA_ARGS__)
#define DESCRIBE_ENUM(Self, ...) static_assert(std::is_enum_v<Self>);
#define DESCRIBE_FOREIGN(Self, ...) static_assert(sizeof(Self) > 0);
