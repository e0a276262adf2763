/*
 * Plays small scripts written to a temporary file and checks how many frames they take or which
 * error they end with. The step and the query defined here stand in for those of a game: Climb
 * adds to a height frame by frame, and the query reports that height, so scripts can wait for it.
 * Both use the same two globals, which Play clears before each script. Play advances the script
 * and the frame loop in turn and gives the outcome as one string.
 */
#include "engine/program/Script.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

std::string s_done;
int s_height = 0;

Task<> Climb(ScriptArguments arguments) {
    // Noted before the first wait, so s_done shows which steps were begun, even if they fail
    // later.
    s_done += "climb " + arguments.Text(1) + ";";
    for (int i = 0; i < static_cast<int>(arguments.Number(0)); ++i) {
        co_await NextFrame{};
        ++s_height;
    }
    // Checked only after the last metre. The error has to travel out of a task that has waited
    // several times.
    if (s_height > 5) throw InvalidOperationError("too high");
}
// The step and the query aren't mentioned by name again: constructing them is what makes them
// known to scripts.
const ScriptStep s_climb{"climb", "METRES WHERE", "up a mountain", &Climb};
const Query s_climber{"climber", "how high it is", [](IObjectResolver&, std::string_view argument) {
                          return R"({"name": "Ann", "hands": [{"free": true}], "height": )" + std::to_string(s_height) +
                                 R"(, "asked": ")" + std::string(argument) + "\"}";
                      }};

struct ScriptTest : testing::Test {
    // Contains the process number, so that tests running side by side don't overwrite each other's
    // script.
    std::string File = testing::TempDir() + "script-" + std::to_string(getpid()) + ".txt";
    ~ScriptTest() override {
        std::remove(File.c_str());
        FrameLoop::Reset();
    }
    /// The error, without the file's name; or how many frames it took.
    std::string Play(const std::string& text) {
        // The stream is a temporary and closes at the end of this statement, so the text is in the
        // file before Script reads it.
        std::ofstream(File) << text;
        s_done.clear();
        s_height = 0;
        try {
            Script script(File);
            int frames = 0;
            // One frame of 0.1 seconds for each time the script still has something to do; a
            // script that finishes at once gives 0.
            for (; script.Advance(); ++frames) FrameLoop::Step(0.1f);
            return std::to_string(frames) + (script.HasQuit() ? " and quit" : "");
        } catch (const Error& error) {
            std::string message = error.what();
            EXPECT_TRUE(message.starts_with(File)) << message;
            // Cuts off the file's name in front and everything from the first line break. Without
            // a line break the length becomes huge and the rest is taken whole.
            return message.substr(File.size(), message.find('\n') - File.size());
        }
    }
};

TEST(ScriptArgumentsTest, MakeARecord) {
    // The first word becomes the type. Only the first equals sign separates name and value, so the
    // last value keeps its own.
    EXPECT_EQ(ScriptArguments({"Car", "Seats=2", "Owners=[Ann,Ben]", "Name=Old=New"}).Record(),
              R"({"$type": "Car", "Seats": 2, "Owners": ["Ann", "Ben"], "Name": "Old=New"})");
    EXPECT_THROW(ScriptArguments({"Car", "Seats"}).Record(), ArgumentError);
}

TEST_F(ScriptTest, PlaysStepAfterStep) {
    // Two metres and one metre take a frame each, 3 in total.
    EXPECT_EQ(Play("# first\nclimb 2 \"the wall\"  # then\n\n  climb 1 tree\n"), "3");
    EXPECT_EQ(s_done, "climb the wall;climb tree;");
    EXPECT_EQ(Play("wait 0.3\nquit\nclimb 1 tree"), "3 and quit");
    // Conditions that already hold cost no frame. Numbers are compared by value, so 0.0 matches
    // the answer 0, and words after the query's name are passed to it as its argument.
    EXPECT_EQ(Play("until climber.hands.0.free true\nuntil climber.height 0.0\nuntil climber.height <0.1\nuntil "
                   "\"climber.asked who are you\" "
                   "\"who are you\""),
              "0");
}

TEST_F(ScriptTest, ReportsErrorsWithTheirPlace) {
    // The mistake is in the second line, but the first mustn't be played either.
    EXPECT_EQ(Play("climb 1 tree\nfly 1"), ":2: No step is named fly; there are:");
    EXPECT_EQ(s_done, "") << "found before anything is played";
    EXPECT_EQ(Play("climb 1 \"tree"), ":1: A quote is not closed");
    EXPECT_EQ(Play("climb 1"), ":1: climb 1: Too few words");
    EXPECT_EQ(Play("climb high tree"), ":1: climb high tree: high is not a number");
    EXPECT_EQ(Play("climb 6 tree"), ":1: climb 6 tree: too high");
    // The last word limits the wait to 0.2 seconds. The empty first line still counts for the
    // place.
    EXPECT_EQ(Play("\nuntil climber.name Bob 0.2"), ":2: until climber.name Bob 0.2: climber.name is still Ann");
    EXPECT_EQ(Play("until climber.height >0 0.2"), ":1: until climber.height >0 0.2: climber.height is still 0");
    Clock::SetTimeScale(0);
    // The wait runs out although the game's time stands still, so its limit can't depend on scaled
    // time.
    EXPECT_EQ(Play("until climber.height 7 0.2"),
              ":1: until climber.height 7 0.2: climber.height is still 0, and the game stands still");
    Clock::SetTimeScale(1);
    EXPECT_TRUE(Play("until climbr.name Bob").starts_with(":1: until climbr.name Bob: No query is named climbr"));
    EXPECT_TRUE(Play("print climber.age").starts_with(":1: print climber.age: The answer to \"climber.age\" has no"));
}

}  // namespace
}  // namespace engine
