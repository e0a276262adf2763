/*
 * Demangles a typeid into readable text and cuts the short form from the full one.
 */
#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>

namespace engine {

std::string NameOf(const std::type_info& type) {
    int status = 0;
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? text : type.name();
    std::free(text);
    return name;
}

std::string ShortNameOf(const std::type_info& type) {
    std::string name = NameOf(type);
    // Searching back from the first '<' skips colons in template arguments:
    // "engine::Ref<engine::Node>" gives "Ref<engine::Node>".
    std::size_t end = name.find('<');
    std::size_t colon = name.rfind(':', end);
    return colon == std::string::npos ? name : name.substr(colon + 1);
}

}  // namespace engine
