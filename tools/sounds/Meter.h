#pragma once
#include <string>

namespace sounds {

/// Prints how loud a recording of the game is (K-weighted, LUFS), as a whole and every `each` seconds; 0: only as a
/// whole. 10 less sounds half as loud.
void PrintLoudness(const std::string& file, float each);

}  // namespace sounds
