#pragma once
#include <string>
#include <typeinfo>

namespace engine {

std::string NameOf(const std::type_info& type);       // as written in code, for messages
std::string ShortNameOf(const std::type_info& type);  // without its namespaces: "SkillState"

}  // namespace engine
