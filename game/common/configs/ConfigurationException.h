#pragma once
#include "engine/base/Errors.h"

namespace game {

/// A configuration was asked for something that it lacks.
struct ConfigurationException : engine::Error {
    using Error::Error;
};

}  // namespace game
