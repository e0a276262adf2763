#pragma once
#include <filesystem>
#include <string>

namespace game {

/// Processor time of this thread in ms, so other programs on the machine don't count.
double UsedTime();

/// Starts the game without a picture, as for a new player. It saves to this file.
void BeginGame(const std::filesystem::path& file);

/// The path of a script in bench/play/.
std::string ScriptNamed(const std::string& name);

}  // namespace game
