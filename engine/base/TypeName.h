#pragma once
#include <string>
#include <typeinfo>

namespace engine {

std::string NameOf(const std::type_info& type);  // as written in code, for messages

}  // namespace engine
