#include "engine/base/Ref.h"

#include <cxxabi.h>

#include <cstdlib>
#include <string>

#include "engine/base/Errors.h"

namespace engine {
namespace {

std::string NameOf(const std::type_info& type) {
    int status = 0;
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? text : type.name();
    std::free(text);
    return name;
}

}  // namespace

void ThrowGone(const std::type_info& type) {
    throw InvalidOperationError("The object of " + NameOf(type) + " is gone or was never set");
}

void ThrowNoLifetime(const std::type_info& type) {
    throw InvalidOperationError(NameOf(type) + " can't be referred to: it does not derive from Lifetime");
}

}  // namespace engine
