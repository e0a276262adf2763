#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"

namespace engine {

/// What the player's device remembers by key: switches, settings, the saved game. Written soon after each change and at
/// quit, as a whole: killed at any moment, the file holds the old values or the new ones. A sum in its first line tells
/// damage, and the file as it was before the last write stands beside it. Main thread only.
///
/// Encoded values stand under "ENC-" and their key. A value of another kind counts as absent.
struct Preferences {
    /// Until this is called they live in memory alone. A damaged file is set aside, and the one before it taken; if
    /// that is no better, all begins anew. `StorageTroubles` has what the player should know. A file that is there, but
    /// may not be opened, is an error and stays untouched.
    static void Open(std::string file);
    static void Close();  // written, and forgotten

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

    static bool Has(std::string_view key);  // with "ENC-" for encoded ones, also in the next
    static std::vector<std::string> KeysWith(std::string_view beginning);
    static void Remove(std::string_view key);
    static void RemoveAll();
    /// Back when everything is in the file; false, and said in the log, when it can't be written. Then the old file
    /// stays, and later changes try again.
    static bool Flush();
};

}  // namespace engine
