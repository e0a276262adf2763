/*
 * Keeps all values in one Store in memory and saves them as a single JSON text. Setters only mark
 * the store as changed; at the end of a frame WriteChanges hands the text to a background thread,
 * and a later frame collects the result. Flush does the same work at once and waits for it. Both
 * go through Write, which keeps the previous whole file as the copy, and TakeResult, which plans
 * another try after a failure. Open reads the file, or that copy when the file is damaged or
 * missing.
 */
#include "engine/storage/Preferences.h"

#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <future>
#include <sstream>
#include <variant>

#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/storage/StorageTroubles.h"
#include "engine/storage/WholeFile.h"

namespace engine {
namespace {

using Value = std::variant<bool, double, std::string>;

constexpr double SecondsUntilNextTry = 5;  // after a failed write

struct Store {
    OrderedMap<std::string, Value> Values;
    std::string File;
    std::future<std::string> Writing;  // its result: why it failed, or ""
    bool IsChanged = false;
    bool IsFileWhole = false;  // the existing file is worth keeping as a copy
    double NextTry = 0;        // s of real time
};
Store& All() {
    static auto& store = *new Store;  // services destroyed at exit may still write
    return store;
}

std::string Encoded(std::string_view key) { return "ENC-" + std::string(key); }

// Fractions are set as float and lose nothing by being written as one. Whole numbers keep the
// precision of double, since a float would turn 16777217 into 16777216.
std::string NumberText(double number) {
    return number == std::trunc(number) ? JsonNumber(number) : JsonNumber(static_cast<float>(number));
}

std::string TextOf(const OrderedMap<std::string, Value>& values) {
    std::string text = "{";
    for (const auto& [key, value] : values.Items()) {
        text += text.size() == 1 ? "\n" : ",\n";
        text += JsonText(key) + ": ";
        if (const bool* on = std::get_if<bool>(&value)) text += *on ? "true" : "false";
        if (const double* number = std::get_if<double>(&value)) text += NumberText(*number);
        if (const auto* words = std::get_if<std::string>(&value)) text += JsonText(*words);
    }
    return text + "\n}\n";
}

// Parse looks for exactly these 15 bytes; a file with any other beginning is read without being
// checked.
constexpr std::string_view SumBegin = "{\n\"Checksum\": \"";
constexpr std::size_t SumDigits = 16;

std::string SumOf(std::string_view text) {  // 64 bits; detects any change of a single byte
    std::uint64_t sum = 0xCBF29CE484222325u;
    // Xor and multiplication by an odd number can both be undone in 64 bits, so two sums that
    // differ once stay different as long as the same bytes follow.
    for (unsigned char byte : text) sum = (sum ^ byte) * 0x100000001B3u;
    char digits[SumDigits + 1];
    std::snprintf(digits, sizeof(digits), "%016llx", static_cast<unsigned long long>(sum));
    return digits;
}

/// The text with its checksum added as the first key. It covers everything after its digits.
std::string WithSum(const std::string& text) {
    // SumBegin already has the opening brace, so the text goes on without its own. The rest starts
    // with the quote that closes the digits, then a comma unless there are no values, as JSON
    // allows none before the closing brace.
    std::string rest = (text == "{\n}\n" ? "\"" : "\",") + text.substr(1);
    return std::string(SumBegin) + SumOf(rest) + rest;
}

std::string ReadWhole(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Error(file + " can't be read: " + std::strerror(errno));
    std::ostringstream text;
    text << stream.rdbuf();
    return std::move(text).str();
}

OrderedMap<std::string, Value> Parse(const std::string& source, const std::string& file) {
    if (source.starts_with(SumBegin) && source.size() > SumBegin.size() + SumDigits) {  // older files have none
        // Counted from 0, bytes 15 to 30 are the digits, and the sum covers byte 31 to the end,
        // including the closing quote, just as in WithSum.
        std::string_view sum = std::string_view(source).substr(SumBegin.size());
        if (sum.substr(0, SumDigits) != SumOf(sum.substr(SumDigits))) throw Error(file + " is damaged");
    }
    OrderedMap<std::string, Value> values;
    JsonReader reader(source, file);
    std::string key;
    reader.BeginObject();
    while (reader.NextKey(key)) {
        switch (reader.Peek()) {
            case JsonReader::Kind::Bool:
                values[key] = reader.ReadBool();
                break;
            case JsonReader::Kind::Number:
                values[key] = reader.ReadNumber();
                break;
            case JsonReader::Kind::Text:
                values[key] = reader.ReadText();
                break;
            case JsonReader::Kind::Null:  // a number that was infinite or invalid
                reader.Skip();
                break;
            default:
                reader.Fail("a text, a number or a switch is expected");
        }
    }
    reader.ReadEnd();
    values.Remove("Checksum");
    return values;
}

std::string CopyOf(const std::string& file) { return file + ".last"; }

/// Returns "", or why it failed.
std::string Write(const std::string& file, const std::string& text, bool isFileWhole) {
    try {
        // Comes first, while the old file still has this name. A file not known to be whole is
        // left out, so that it can't take the place of a good copy.
        if (isFileWhole) KeepAs(file, CopyOf(file));
        ReplaceFile(file, WithSum(text));
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

bool TakeResult(const std::string& failure) {
    Store& store = All();
    if (failure.empty()) {
        store.IsFileWhole = true;
        StorageTroubles::EndNotWritten();
        return true;
    }
    Log::Error("The preferences are not saved: " + failure);
    StorageTroubles::Add({StorageTrouble::Kind::NotWritten, store.File, failure});
    // The values are still only in memory, so they must count as changed again. NextTry holds back
    // WriteChanges alone; Flush tries at once.
    store.IsChanged = true;
    store.NextTry = Clock::PreciseRealTime() + SecondsUntilNextTry;
    return false;
}

/// Handles the result of the last write, if there was one.
void FinishWriting() {
    // get waits for a write still running and empties the future, so each result is handled once.
    if (All().Writing.valid()) TakeResult(All().Writing.get());
}

// A disk may take longer than a frame, so it is written in the background.
void WriteChanges() {
    Store& store = All();
    if (store.Writing.valid()) {
        // Only asks, without waiting; while one write runs, no second one starts, as both would
        // use the same files.
        if (store.Writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        FinishWriting();
    }
    if (!store.IsChanged || store.File.empty() || Clock::PreciseRealTime() < store.NextTry) return;
    // Cleared before the write starts, so that a value set meanwhile is marked for the next one.
    store.IsChanged = false;
    // The text is made here, on the main thread, and async copies its arguments, so the background
    // thread never reads the store.
    store.Writing = std::async(std::launch::async, &Write, store.File, TextOf(store.Values), store.IsFileWhole);
}

/// Moves a damaged file to an unused name.
std::string SetAside(const std::string& file) {
    std::string aside = file + ".unreadable";
    // Gives x.unreadable, x.unreadable2, x.unreadable3 and so on, so earlier damaged files are
    // kept.
    for (int number = 2; std::filesystem::exists(aside); ++number) {
        aside = file + ".unreadable" + std::to_string(number);
    }
    // The old name stays too, until a write replaces it or Open removes it.
    KeepAs(file, aside);
    return aside;
}

void Report(StorageTrouble trouble) {
    const char* what = trouble.What == StorageTrouble::Kind::SetAside        ? "damaged, so new ones start"
                       : trouble.What == StorageTrouble::Kind::TakenFromCopy ? "damaged, so the copy is used"
                                                                             : "missing, so the copy is used";
    Log::Error(std::string("The preferences are ") + what + " (" + trouble.Place + "): " + trouble.Reason);
    StorageTroubles::Add(std::move(trouble));
}

/// Continues with the copy from before the last write, and reports why; false if the copy can't be read either.
bool TakeCopy(const std::string& copy, StorageTrouble why) {
    try {
        All().Values = Parse(ReadWhole(copy), copy);
    } catch (const std::exception&) {
        return false;
    }
    // Makes the Flush at the end of Open write the file again.
    All().IsChanged = true;
    Report(std::move(why));
    return true;
}

template <class T> const T* Find(std::string_view key) {
    const Value* value = All().Values.Find(std::string(key));
    return value == nullptr ? nullptr : std::get_if<T>(value);
}

int IntOr(std::string_view key, int absent) {
    const double* number = Find<double>(key);
    // The limits are those of a 32-bit int, beyond which the cast would be undefined: 2147483648
    // gives the absent value, 3.9 gives 3.
    return number != nullptr && *number >= -2147483648.0 && *number < 2147483648.0 ? static_cast<int>(*number) : absent;
}

void Set(std::string_view key, Value value) {
    std::string name(key);
    const Value* known = All().Values.Find(name);
    // Setting the same value again costs no write. The kind counts too: true and 1 are different
    // values.
    if (known != nullptr && *known == value) return;
    All().Values[name] = std::move(value);
    All().IsChanged = true;
}

const FrameHook s_write{FramePhase::EndOfFrame, &WriteChanges};
const ResetHook s_reset{&Preferences::Close};

}  // namespace

void Preferences::Open(std::string file) {
    // Writes what belongs to the previous file, then forgets all values, also those set while no
    // file was open.
    Close();
    std::error_code ignored;
    const std::string copy = CopyOf(file);
    if (std::filesystem::exists(file, ignored)) {
        // Outside the try: a file that can't be opened isn't taken for a damaged one, and the
        // error leaves it as it is.
        const std::string source = ReadWhole(file);
        try {
            All().Values = Parse(source, file);
            All().IsFileWhole = true;
        } catch (const std::exception& error) {
            const std::string aside = SetAside(file);
            if (!TakeCopy(copy, {StorageTrouble::Kind::TakenFromCopy, aside, error.what()})) {
                // Nothing is marked as changed in this case, so no write would replace the damaged
                // file, and the next start would set it aside once more.
                std::remove(file.c_str());
                Report({StorageTrouble::Kind::SetAside, aside, error.what()});
            }
        }
    } else if (std::filesystem::exists(copy, ignored)) {
        // Two writes later the copy would be overwritten, and all progress lost with it.
        if (!TakeCopy(copy, {StorageTrouble::Kind::Missing, file, "the file is missing"})) SetAside(copy);
    }
    All().File = std::move(file);
    Flush();
}

void Preferences::Close() {
    Flush();
    All() = {};
}

bool Preferences::Flush() {
    // A write still running must end first: it uses the same files, and if it failed, its values
    // are marked as changed again and are written below.
    FinishWriting();
    Store& store = All();
    if (store.File.empty() || !store.IsChanged) return true;
    store.IsChanged = false;
    return TakeResult(Write(store.File, TextOf(store.Values), store.IsFileWhole));
}

bool Preferences::GetBool(std::string_view key, bool absent) {
    const bool* value = Find<bool>(key);
    return value != nullptr ? *value : absent;
}
void Preferences::SetBool(std::string_view key, bool value) { Set(key, value); }
int Preferences::GetInt(std::string_view key, int absent) { return IntOr(key, absent); }
void Preferences::SetInt(std::string_view key, int value) { Set(key, static_cast<double>(value)); }
DateTime Preferences::GetDate(std::string_view key, DateTime absent) {
    const std::string* text = Find<std::string>(key);
    return text != nullptr ? DateTime::FromText(*text).value_or(absent) : absent;
}
void Preferences::SetDate(std::string_view key, DateTime value) { Set(key, value.ToText()); }

int Preferences::GetEncodedInt(std::string_view key, int absent) { return IntOr(Encoded(key), absent); }
void Preferences::SetEncodedInt(std::string_view key, int value) { SetInt(Encoded(key), value); }
float Preferences::GetEncodedFloat(std::string_view key, float absent) {
    const double* number = Find<double>(Encoded(key));
    return number != nullptr ? static_cast<float>(*number) : absent;
}
void Preferences::SetEncodedFloat(std::string_view key, float value) { Set(Encoded(key), static_cast<double>(value)); }
std::optional<std::string> Preferences::GetEncodedText(std::string_view key) {
    const std::string* text = Find<std::string>(Encoded(key));
    return text != nullptr ? std::optional(*text) : std::nullopt;
}
void Preferences::SetEncodedText(std::string_view key, std::string value) { Set(Encoded(key), std::move(value)); }

bool Preferences::Has(std::string_view key) { return All().Values.Contains(std::string(key)); }
std::vector<std::string> Preferences::KeysWith(std::string_view beginning) {
    std::vector<std::string> keys;
    for (const auto& [key, value] : All().Values.Items()) {
        if (key.starts_with(beginning)) keys.push_back(key);
    }
    return keys;
}
void Preferences::Remove(std::string_view key) {
    if (All().Values.Remove(std::string(key))) All().IsChanged = true;
}
void Preferences::RemoveAll() {
    All().Values.Clear();
    All().IsChanged = true;
}

}  // namespace engine
