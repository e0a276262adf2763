#pragma once
#include "engine/base/Errors.h"

namespace game {

/// The configuration lacks something that was asked for.
struct ConfigurationException : engine::Error {
    using Error::Error;
};

}  // namespace game
