#include "engine/base/DateTime.h"

#include "engine/base/Errors.h"

namespace engine {

DateTime DateTime::UtcNow() { Unwritten("DateTime::UtcNow"); }

}  // namespace engine
