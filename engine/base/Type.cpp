#include "engine/base/Type.h"

#include "engine/base/Errors.h"

namespace engine {

std::string_view Type::Name() const { Unwritten("Type::Name"); }
std::string_view Type::FullName() const { Unwritten("Type::FullName"); }
std::span<const Member> Type::Members() const { Unwritten("Type::Members"); }
std::span<const EnumValue> Type::Values() const { Unwritten("Type::Values"); }
void* Type::Create() const { Unwritten("Type::Create"); }
const Type* FindType(std::string_view, const Type&) { Unwritten("FindType"); }

}  // namespace engine
