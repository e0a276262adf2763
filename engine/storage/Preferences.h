#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"

namespace engine {

/// Values that the player's device remembers by key: switches, settings, the saved game. Written as a whole, soon after
/// each change and at quit: even if the game is killed, the file has either the old values or the new ones. A checksum
/// in its first line reveals damage, and a copy from before the last write is kept beside it. Main thread only.
///
/// Encoded values are stored under "ENC-" and their key. A value of another kind counts as absent.
struct Preferences {
    /// Before this is called, values are only kept in memory. A damaged file is set aside and replaced by the previous
    /// one; if that is damaged too, everything starts afresh. `StorageTroubles` has what the player should know. An
    /// existing file that can't be opened is an error, and stays untouched.
    static void Open(std::string file);
    static void Close();  // writes and forgets them

    static bool GetBool(std::string_view key, bool absent = false);
    static void SetBool(std::string_view key, bool value);
    static int GetInt(std::string_view key, int absent = 0);
    static void SetInt(std::string_view key, int value);
    static DateTime GetDate(std::string_view key, DateTime absent = {});
    static void SetDate(std::string_view key, DateTime value);

    static int GetEncodedInt(std::string_view key, int absent = 0);
    static void SetEncodedInt(std::string_view key, int value);
    static float GetEncodedFloat(std::string_view key, float absent = 0);
    static void SetEncodedFloat(std::string_view key, float value);
    static std::optional<std::string> GetEncodedText(std::string_view key);
    static void SetEncodedText(std::string_view key, std::string value);

    static bool Has(std::string_view key);  // with "ENC-" for encoded ones; the same for the next function
    static std::vector<std::string> KeysWith(std::string_view beginning);
    static void Remove(std::string_view key);
    static void RemoveAll();
    /// Returns when everything is in the file; false if it can't be written, which is also logged. Then the old file
    /// stays, and later changes try again.
    static bool Flush();
};

}  // namespace engine
