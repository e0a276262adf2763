#pragma once

namespace engine {

/// Identities are spread over all numbers, never 0 or -1: adding a small number to one doesn't give another.
int NewIdentity();

}  // namespace engine
