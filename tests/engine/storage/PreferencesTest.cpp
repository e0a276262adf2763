/*
 * Checks that Preferences keeps its values across reopening, damage, missing or locked files, a
 * kill in the middle of writing and a full disk. Each test gets a fresh folder, changes values
 * through the static Preferences interface and opens the file again to see what was really stored.
 * Tests that need a process to die, lose its rights or hit a size limit do this in a forked child
 * and judge it by its exit status or by the file it leaves. StorageTroubles tells which kind of
 * recovery took place.
 */
#include "engine/storage/Preferences.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <random>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"
#include "engine/storage/StorageTroubles.h"

namespace {

using namespace engine;
namespace fs = std::filesystem;

class PreferencesTest : public testing::Test {
protected:
    // Prefers a folder in memory, as some tests write the file hundreds of times. mkdtemp replaces
    // the six X in place, so it needs a changeable string.
    PreferencesTest() {
        fs::path memory = "/dev/shm";
        std::string folder =
            ((fs::exists(memory) ? memory : fs::temp_directory_path()) / "preferences-XXXXXX").string();
        Folder = mkdtemp(folder.data());
        File = Folder + "/preferences.json";
    }
    ~PreferencesTest() override {
        FrameLoop::Reset();
        fs::remove_all(Folder);
    }
    // Acts like a new start of the program: what is read afterwards has to come from storage.
    // Several tests call it without Flush, so changes not yet written must survive it too.
    void Reopen() { Preferences::Open(File); }
    std::string Folder, File;
};

TEST_F(PreferencesTest, ReadsWhatWasWritten) {
    Reopen();
    Preferences::SetBool("Vibro", false);
    // The smallest int, written as a difference because 2147483648 itself does not fit into an
    // int.
    Preferences::SetInt("Level", -2147483647 - 1);
    Preferences::SetDate("Shop", DateTime::FromDate(2026, 2, 3));
    Preferences::SetEncodedFloat("Camera", 0.1f);
    // Quotes, a line break and a two-byte UTF-8 letter all have to come back unchanged.
    Preferences::SetEncodedText("Name", "a \"b\"\n\xC3\xA4");
    Reopen();
    EXPECT_FALSE(Preferences::GetBool("Vibro", true));
    EXPECT_EQ(Preferences::GetInt("Level"), -2147483647 - 1);
    EXPECT_EQ(Preferences::GetDate("Shop"), DateTime::FromDate(2026, 2, 3));
    EXPECT_EQ(Preferences::GetEncodedFloat("Camera"), 0.1f);
    EXPECT_EQ(Preferences::GetEncodedText("Name"), "a \"b\"\n\xC3\xA4");
    // Encoded values are stored under their name with "ENC-" in front.
    EXPECT_TRUE(Preferences::Has("ENC-Name"));
    EXPECT_EQ(Preferences::GetEncodedText("Other"), std::nullopt);
    EXPECT_EQ(Preferences::GetInt("Shop", 3), 3);  // has another type
}

TEST_F(PreferencesTest, IsWrittenSoonAfterAChange) {
    Reopen();
    Preferences::SetInt("Level", 5);
    FrameLoop::Step(0.02f);
    // The step only starts the write, so the file may appear a little later; this waits for about
    // a second at most.
    for (int i = 0; i < 1000 && !fs::exists(File); ++i) usleep(1000);
    EXPECT_TRUE(fs::exists(File));
}

TEST_F(PreferencesTest, SetsAsideUnreadableFiles) {
    // In the second round the name ".unreadable" is already taken, so the next file gets
    // ".unreadable2".
    for (const char* aside : {".unreadable", ".unreadable2"}) {  // all are kept
        std::ofstream(File) << "{\"Level\": 5, \"Cut";
        // With a copy present its values could be used, and Level would not have to be 0.
        fs::remove(File + ".last");
        Reopen();
        EXPECT_EQ(Preferences::GetInt("Level"), 0);
        ASSERT_FALSE(StorageTroubles::All().empty());
        EXPECT_EQ(StorageTroubles::All().back().What, StorageTrouble::Kind::SetAside);
        EXPECT_EQ(StorageTroubles::All().back().Place, File + aside);
        Preferences::SetInt("Level", 1);
        Reopen();
        EXPECT_EQ(Preferences::GetInt("Level"), 1);
        EXPECT_TRUE(fs::exists(File + aside));
    }
}

TEST_F(PreferencesTest, ReadsFilesWithoutAChecksum) {
    std::ofstream(File) << "{\"Level\": 5}";
    Reopen();
    EXPECT_EQ(Preferences::GetInt("Level"), 5);
}

// After any change of a single byte, and any truncation: the values are from the last write or the one before, never
// others.
TEST_F(PreferencesTest, ContinuesFromTheCopyAfterDamage) {
    Reopen();
    Preferences::SetInt("Cash", 100);
    Preferences::SetEncodedText("Save", "gASlQ2FzaA==");
    ASSERT_TRUE(Preferences::Flush());
    // The second write turns the first one into the ".last" copy: the file now holds 200 and the
    // copy 100.
    Preferences::SetInt("Cash", 200);
    ASSERT_TRUE(Preferences::Flush());
    Preferences::Close();
    std::ifstream stream(File);
    const std::string whole{std::istreambuf_iterator<char>(stream), {}};
    const fs::path copy = File + ".last", kept = Folder + "/kept";
    // Opening may change the copy, so each round restores it from this one.
    fs::copy_file(copy, kept);
    // A fixed seed, so a failing round can be repeated.
    std::mt19937 random(1);
    // The first half changes one byte per round, the second half cuts the file. With 100 bytes,
    // round 7 changes byte 7 and round 130 keeps the first 30.
    for (std::size_t i = 0; i < 2 * whole.size(); ++i) {
        std::string damaged = whole;
        if (i < whole.size()) {
            // The mask lies between 1 and 255, so the byte really changes each time; a mask of 0
            // would leave it as it was.
            damaged[i] = static_cast<char>(damaged[i] ^ (1 + random() % 255));
        } else {
            damaged.resize(i - whole.size());
        }
        fs::copy_file(kept, copy, fs::copy_options::overwrite_existing);
        std::ofstream(File, std::ios::trunc) << damaged;
        Reopen();
        const int cash = Preferences::GetInt("Cash");
        ASSERT_TRUE(cash == 100 || cash == 200) << i << ": " << cash;
        ASSERT_EQ(Preferences::GetEncodedText("Save"), "gASlQ2FzaA==") << i;
        // The older value may be returned only if the use of the copy is also recorded.
        if (cash == 100) {
            ASSERT_EQ(StorageTroubles::All().back().What, StorageTrouble::Kind::TakenFromCopy);
        }
        fs::remove(File + ".unreadable");
    }
}

TEST_F(PreferencesTest, AMissingFileIsReplacedByItsCopy) {
    Reopen();
    for (int cash : {100, 200}) {
        Preferences::SetInt("Cash", cash);
        ASSERT_TRUE(Preferences::Flush());
    }
    Preferences::Close();
    fs::remove(File);
    Reopen();
    EXPECT_EQ(Preferences::GetInt("Cash"), 100);
    EXPECT_EQ(StorageTroubles::All().back().What, StorageTrouble::Kind::Missing);
    // Opened once more, because the value taken from the copy must last beyond the run that
    // recovered it.
    Reopen();
    EXPECT_EQ(Preferences::GetInt("Cash"), 100);
}

TEST_F(PreferencesTest, LeavesInaccessibleFilesAlone) {
    std::ofstream(File) << "{\"Level\": 5}";
    fs::permissions(File, fs::perms::none);
    // mkdtemp makes a folder for its owner alone. Opened up, it lets the child's other user reach
    // the file, so that the file's own permissions are what stops it.
    fs::permissions(Folder, fs::perms::all);
    // A child, because giving up root cannot be undone in the test process. It exits with 0 if
    // Open throws, 1 if it does not and 2 if the user cannot be changed.
    const pid_t child = fork();
    if (child == 0) {
        if (geteuid() == 0 && setuid(65534) != 0) _exit(2);  // root can open any file
        try {
            Preferences::Open(File);
        } catch (const Error&) {
            _exit(0);
        }
        _exit(1);
    }
    int status = 1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
    fs::permissions(File, fs::perms::owner_all);
    Reopen();
    // The 5 shows that the failed attempt neither replaced nor emptied the file.
    EXPECT_EQ(Preferences::GetInt("Level"), 5);
}

// Writes 1, 2, 3 … and reports each number once it is in the file.
[[noreturn]] void WriteWithoutPause(const std::string& file, int output) {
    Preferences::Open(file);
    Preferences::SetEncodedText("Save", std::string(20000, 'x'));  // so that a write takes some time
    for (int value = 1;; ++value) {
        Preferences::SetInt("Value", value);
        // A number is sent only after Flush has succeeded, so whatever the parent reads is already
        // stored.
        if (!Preferences::Flush() || write(output, &value, sizeof(value)) != sizeof(value)) _exit(1);
    }
}

TEST_F(PreferencesTest, LosesNothingWhenKilled) {
    int runsWithMore = 0;
    for (int run = 0; run < 200; ++run) {
        fs::remove(File);
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t child = fork();
        if (child == 0) {
            close(ends[0]);
            WriteWithoutPause(File, ends[1]);
        }
        // The parent has to close its own writing end, or the reading loop below would never see
        // the end of the pipe after the child's death.
        close(ends[1]);
        int last = 0, told = 0;
        // Waits for the first number, so at least one complete write precedes the kill.
        ASSERT_EQ(read(ends[0], &last, sizeof(last)), static_cast<ssize_t>(sizeof(last)));
        // From 0 to 19.9 ms over the 200 runs, so that the kill falls into different moments of a
        // write.
        usleep(static_cast<useconds_t>(run * 100));
        kill(child, SIGKILL);
        while (read(ends[0], &told, sizeof(told)) == static_cast<ssize_t>(sizeof(told))) last = told;
        close(ends[0]);
        waitpid(child, nullptr, 0);
        Reopen();
        int kept = Preferences::GetInt("Value");
        // One more than reported is right as well: the child may die after Flush but before it
        // sends the number.
        ASSERT_TRUE(kept == last || kept == last + 1) << "told " << last << ", kept " << kept;
        ASSERT_EQ(Preferences::GetEncodedText("Save")->size(), 20000u);
        if (last > 1) ++runsWithMore;
    }
    // Makes sure that more than half of the runs were killed during later writes and not just
    // after the first.
    EXPECT_GT(runsWithMore, 100);
}

TEST_F(PreferencesTest, KeepsTheOldFileWhenTheDiskIsFull) {
    Reopen();
    Preferences::SetInt("Level", 5);
    ASSERT_TRUE(Preferences::Flush());
    pid_t child = fork();
    if (child == 0) {
        // Going over the size limit sends SIGXFSZ, which ends a process by default. Ignored, it
        // lets the write fail with an error, much as on a full disk.
        std::signal(SIGXFSZ, SIG_IGN);
        int nowhere = open("/dev/null", O_WRONLY);  // the limit would also cut off the output
        for (int output : {1, 2}) dup2(nowhere, output);
        rlimit limit{1000, 1000};
        setrlimit(RLIMIT_FSIZE, &limit);
        Preferences::SetInt("Level", 6);
        // 20000 characters exceed the limit of 1000 bytes; the changed Level alone could still
        // fit.
        Preferences::SetEncodedText("Save", std::string(20000, 'x'));
        // Success for the child means that Flush reported the failure.
        _exit(Preferences::Flush() ? 1 : 0);
    }
    int status = 1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
    Reopen();
    EXPECT_EQ(Preferences::GetInt("Level"), 5);
    EXPECT_FALSE(fs::exists(File + ".new"));
}

}  // namespace
