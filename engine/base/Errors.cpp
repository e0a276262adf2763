/*
 * Throws NotImplementedError with the given function's name in its message.
 */
#include "engine/base/Errors.h"

#include <string>

namespace engine {

void Unwritten(const char* function) { throw NotImplementedError(std::string(function) + " is not written yet"); }

}  // namespace engine
