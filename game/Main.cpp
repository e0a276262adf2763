#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string_view>

#include "engine/loop/FrameLoop.h"

namespace game {
extern const char* const ProgramVersion;
extern const char* const ProgramCommit;
}  // namespace game

int main(int count, char** arguments) try {
    double seconds = 0;
    for (int i = 1; i + 1 < count; ++i) {
        if (std::string_view(arguments[i]) == "--seconds") seconds = std::atof(arguments[i + 1]);
    }
    std::printf("version %s, commit %s\n", game::ProgramVersion, game::ProgramCommit);
    for (int frame = 0; frame < seconds * 60; ++frame) engine::FrameLoop::Step(1 / 60.0f);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
