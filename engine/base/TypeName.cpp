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

}  // namespace engine
