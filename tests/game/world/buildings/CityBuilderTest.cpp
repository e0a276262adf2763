/*
 * Runs the city tool as a separate process on broken variants of the authored city and looks for
 * the right complaint in its output. Each case is a small JSON change merged into the authored
 * description, so the rest of the city stays as it is.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/base/JsonMerge.h"
#include "engine/storage/Content.h"

namespace {

namespace fs = std::filesystem;

/// The tool is in the same folder as the tests.
std::string BuildCity(const std::string& description) {
    // The process id keeps test processes that run side by side out of each other's folder.
    const fs::path folder = fs::temp_directory_path() / ("city_" + std::to_string(getpid()));
    fs::create_directories(folder);
    std::ofstream(folder / "City.json") << description;
    // 2>&1 sends complaints from the error stream into the same pipe, so that the answer holds
    // them too.
    const std::string command = (fs::read_symlink("/proc/self/exe").parent_path() / "tool_city").string() + " " +
                                (folder / "City.json").string() + " " + folder.string() + " 2>&1";
    std::string answer;
    std::FILE* run = popen(command.c_str(), "r");
    for (std::array<char, 256> part{}; std::fgets(part.data(), part.size(), run) != nullptr;) answer += part.data();
    // pclose waits for the tool to end and gives its exit status, so the check for a scene below
    // comes after the last write.
    const bool isBuilt = pclose(run) == 0;
    EXPECT_EQ(isBuilt, fs::exists(folder / "scenes/City.json")) << "a refused city leaves no scene";
    // A scene left over from one case would make the next refused city look built.
    fs::remove_all(folder);
    return answer;
}

TEST(CityBuilder, RejectsUninhabitableCities) {
    const std::string city = engine::Content::Read("city/City.json");
    struct {
        const char* Change;
        const char* Answer;
    } cases[] = {
        {R"({"Streets": {"Rope Street": {"Line": [[-90, 20], [-90, 200]]}}})",
         "Rope Street ends in nothing at (-90, 200)"},
        {R"({"Streets": {"Tram Street": {"Line": [[170.7, -50.7], [270, -55]]}, "Crescent": {"Round": 1}}})",
         "Tram Street ends in nothing"},
        {R"({"Streets": {"Market Street": {"Line": [[-180, -180], [-90, 20]]}}})", "two streets meet too sharply"},
        {R"({"Streets": {"New Street": {"Line": [[20, -270], [20, 20]]}}})", "is too short"},
        {R"({"Height": 12})", "cars can't ride at this height"},
        {R"({"Blocks": [{"At": [900, 0], "Use": "Park"}]})", "there is no block at (900, 0)"},
        {R"({"Streets": {"Rope Street": {"Lane": 3}}})", "Lane"},
    };
    for (const auto& c : cases) {
        const std::string answer = BuildCity(engine::MergeJson(city, c.Change));
        // A part of the message is enough; on failure the change and the whole output are printed.
        EXPECT_NE(answer.find(c.Answer), std::string::npos) << c.Change << "\n" << answer;
    }
}

}  // namespace
