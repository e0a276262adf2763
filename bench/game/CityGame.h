#pragma once
#include <filesystem>
#include <string>

namespace game {

/// Processor time of this thread in ms: what others do on the machine doesn't count.
double UsedTime();

/// The game without a picture, as a new player gets it. The file is where it keeps what it saves.
void BeginGame(const std::filesystem::path& file);

/// Of bench/play/.
std::string ScriptNamed(const std::string& name);

}  // namespace game
