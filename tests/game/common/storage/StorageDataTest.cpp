/*
 * Checks values that are backed by the preferences: when they read, when they write and whom they
 * tell. The test looks at the preferences directly, next to the storage object, to tell the
 * remembered value from the stored one.
 */
#include "game/common/storage/StorageData.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

struct StorageDataTest : testing::Test, Lifetime {
    ~StorageDataTest() override { FrameLoop::Reset(); }
};

TEST_F(StorageDataTest, ReadsOnceAndWritesEachAssignment) {
    IntStorageData level("Level", 5, true);
    EXPECT_EQ(level.Value(), 5);
    level.SetValue(7);
    EXPECT_EQ(Preferences::GetEncodedInt("Level"), 7);
    Preferences::SetEncodedInt("Level", 9);
    // The value is remembered after first use, so a change made behind its back goes unnoticed.
    EXPECT_EQ(level.Value(), 7);
    IntStorageData silent("Level", 5, false);
    // With false as the last argument an assignment stays in memory until Save.
    silent.SetValue(1);
    EXPECT_EQ(Preferences::GetEncodedInt("Level"), 9);
    silent.Save();
    EXPECT_EQ(Preferences::GetEncodedInt("Level"), 1);
    EXPECT_EQ(StringStorageData("None").Value(), std::nullopt);
    EXPECT_EQ(StringStorageData("None", true, "x").Value(), "x");
    EXPECT_EQ(DateTimeStorageData("Date").Value(), DateTime{});
}

TEST_F(StorageDataTest, NotifiesItsListeners) {
    BoolStorageData vibro("Vibro", true, true);
    std::string log;
    vibro.RegisterSetter({this, [&](const bool& on) { log += on ? "+" : "-"; }});
    vibro.RegisterSetValueCallback({this, [&] { log += "a"; }});
    vibro.RegisterSetValueCallback({this, [&] { log += "b"; }});
    // A setter is called with the current value on registration, giving "+". Registering a
    // callback runs all callbacks so far: "a", then "ab".
    EXPECT_EQ(std::exchange(log, {}), "+aab");
    // Assigning an equal value still notifies everyone.
    vibro.SetValue(true);
    EXPECT_EQ(log, "+ab");
    vibro.RegisterGetter({this, [] { return false; }});
    // A registered getter takes precedence over the stored value, which stays true.
    EXPECT_FALSE(vibro.Value());
    EXPECT_TRUE(Preferences::GetBool("Vibro"));
}

}  // namespace
}  // namespace game
