#include "engine/storage/Preferences.h"

#include <chrono>
#include <cmath>
#include <cstdio>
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
#include "engine/storage/WholeFile.h"

namespace engine {
namespace {

using Value = std::variant<bool, double, std::string>;

constexpr double SecondsUntilNextTry = 5;  // after a write that failed

struct Store {
    OrderedMap<std::string, Value> Values;
    std::string File;
    std::future<bool> Writing;
    bool IsChanged = false;
    double NextTry = 0;  // s of real time
};
Store& All() {
    static auto& store = *new Store;  // services that die at exit may still write
    return store;
}

std::string Encoded(std::string_view key) { return "ENC-" + std::string(key); }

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

OrderedMap<std::string, Value> Read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Error(file + " can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    std::string source = std::move(text).str();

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
            case JsonReader::Kind::Null:  // a number that was none
                reader.Skip();
                break;
            default:
                reader.Fail("a text, a number or a switch is expected");
        }
    }
    reader.ReadEnd();
    return values;
}

bool Write(const std::string& file, const std::string& text) {
    try {
        ReplaceFile(file, text);
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("The preferences are not saved: ") + error.what());
        return false;
    }
}

/// Takes up how the last write ended, if it did.
void FinishWriting() {
    Store& store = All();
    if (!store.Writing.valid() || store.Writing.get()) return;
    store.IsChanged = true;
    store.NextTry = Clock::PreciseRealTime() + SecondsUntilNextTry;
}

// A disk may take longer than a frame, so it is written beside the game.
void WriteChanges() {
    Store& store = All();
    if (store.Writing.valid()) {
        if (store.Writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        FinishWriting();
    }
    if (!store.IsChanged || store.File.empty() || Clock::PreciseRealTime() < store.NextTry) return;
    store.IsChanged = false;
    store.Writing = std::async(std::launch::async, &Write, store.File, TextOf(store.Values));
}

template <class T> const T* Find(std::string_view key) {
    const Value* value = All().Values.Find(std::string(key));
    return value == nullptr ? nullptr : std::get_if<T>(value);
}

int IntOr(std::string_view key, int absent) {
    const double* number = Find<double>(key);
    return number != nullptr && std::abs(*number) <= 2147483648.0 ? static_cast<int>(*number) : absent;
}

void Set(std::string_view key, Value value) {
    std::string name(key);
    const Value* known = All().Values.Find(name);
    if (known != nullptr && *known == value) return;
    All().Values[name] = std::move(value);
    All().IsChanged = true;
}

const FrameHook s_write{FramePhase::EndOfFrame, &WriteChanges};
const ResetHook s_reset{&Preferences::Close};

}  // namespace

void Preferences::Open(std::string file) {
    Close();
    Store& store = All();
    store.File = std::move(file);
    std::error_code ignored;
    if (!std::filesystem::exists(store.File, ignored)) return;
    try {
        store.Values = Read(store.File);
    } catch (const std::exception& error) {
        std::string aside = store.File + ".unreadable";
        Log::Error(std::string("The preferences can't be read and begin anew; the old ones are kept as ") + aside +
                   ": " + error.what());
        std::rename(store.File.c_str(), aside.c_str());
    }
}

void Preferences::Close() {
    Flush();
    All() = {};
}

bool Preferences::Flush() {
    FinishWriting();
    Store& store = All();
    if (store.File.empty() || !store.IsChanged) return true;
    store.IsChanged = !Write(store.File, TextOf(store.Values));
    return !store.IsChanged;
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
void Preferences::Remove(std::string_view key) {
    if (All().Values.Remove(std::string(key))) All().IsChanged = true;
}
void Preferences::RemoveAll() {
    All().Values.Clear();
    All().IsChanged = true;
}

}  // namespace engine
