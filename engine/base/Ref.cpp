#include "engine/base/Ref.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"

namespace engine {

void ThrowGone(const std::type_info& type) {
    throw InvalidOperationError("The object of " + NameOf(type) + " is gone or was never set");
}

void ThrowNoLifetime(const std::type_info& type) {
    throw InvalidOperationError(NameOf(type) + " can't be referred to: it does not derive from Lifetime");
}

}  // namespace engine
