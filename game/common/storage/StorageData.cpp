/*
 * Connects the typed storage classes to the preferences. Load runs on the first read and falls
 * back to the default, while Save writes the cached value, not what a getter returns. Flags and
 * dates use the plain calls, numbers and texts the encoded ones.
 */
#include "game/common/storage/StorageData.h"

#include "engine/storage/Preferences.h"

namespace game {

bool BoolStorageData::Load(const bool& defaultValue) { return Preferences::GetBool(Key(), defaultValue); }
void BoolStorageData::Save() { Preferences::SetBool(Key(), Cached()); }

DateTime DateTimeStorageData::Load(const DateTime& defaultValue) { return Preferences::GetDate(Key(), defaultValue); }
void DateTimeStorageData::Save() { Preferences::SetDate(Key(), Cached()); }

float FloatStorageData::Load(const float& defaultValue) { return Preferences::GetEncodedFloat(Key(), defaultValue); }
void FloatStorageData::Save() { Preferences::SetEncodedFloat(Key(), Cached()); }

int IntStorageData::Load(const int& defaultValue) { return Preferences::GetEncodedInt(Key(), defaultValue); }
void IntStorageData::Save() { Preferences::SetEncodedInt(Key(), Cached()); }

std::optional<std::string> StringStorageData::Load(const std::optional<std::string>& defaultValue) {
    auto stored = Preferences::GetEncodedText(Key());
    return stored.has_value() ? stored : defaultValue;
}
void StringStorageData::Save() {
    if (Cached().has_value()) {
        Preferences::SetEncodedText(Key(), *Cached());
    } else {
        // No value means no entry. The prefix is added here by hand, unlike in the other calls.
        Preferences::Remove("ENC-" + Key());
    }
}

}  // namespace game
