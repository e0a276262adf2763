#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

struct RestartTest : testing::Test {
    RestartTest() {
        std::string folder = (fs::temp_directory_path() / "restart-XXXXXX").string();
        Folder = mkdtemp(folder.data());
    }
    ~RestartTest() override { fs::remove_all(Folder); }
    /// Runs the program itself, always with the same player's data.
    bool Play(const std::string& steps) const {
        std::ofstream(Folder / "steps.txt") << steps;
        fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "play";
        std::string data = (Folder / "data").string(), script = (Folder / "steps.txt").string();
        std::string call = program.string() + " --headless --seed 1 --data " + data + " --script " + script;
        return std::system((call + " > " + (Folder / "output").string() + " 2>&1").c_str()) == 0;
    }
    fs::path Folder;
};

TEST_F(RestartTest, ATimerContinuesAfterARestart) {
    EXPECT_TRUE(Play("alone\nyardTimer Shop 5\nwait 2\nuntil \"yardTimer.fired Shop\" 0 0\nquit\n"));
    EXPECT_TRUE(
        Play("alone\nyardTimer Shop\nuntil \"yardTimer.seconds Shop\" 2 0\n"
             "until \"yardTimer.fired Shop\" 0 1\nuntil \"yardTimer.fired Shop\" 1 4\nquit\n"));
}

}  // namespace
