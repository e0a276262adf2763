#pragma once

namespace engine {

/// Identities are spread over all numbers, never 0 or -1: sums of one and a small number don't meet another.
int NewIdentity();

}  // namespace engine
