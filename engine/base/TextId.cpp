#include "engine/base/TextId.h"

#include <mutex>
#include <string>
#include <unordered_set>

namespace engine {
namespace {

const std::string s_withoutValue;

struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};

// Keeps each text once, until the program ends: equal ids share an address. Jobs make ids too.
const std::string* Intern(std::string_view text) {
    static std::mutex mutex;
    static auto& texts = *new std::unordered_set<std::string, Hash, std::equal_to<>>;
    std::lock_guard lock(mutex);
    auto found = texts.find(text);
    return found != texts.end() ? &*found : &*texts.emplace(text).first;
}

}  // namespace

TextId::TextId(std::string_view text) : _text(Intern(text)) {}

TextId TextId::WithoutValue() {
    TextId id;
    id._text = &s_withoutValue;
    return id;
}

std::optional<std::string_view> TextId::Value() const {
    if (_text == nullptr || _text == &s_withoutValue) return std::nullopt;
    return *static_cast<const std::string*>(_text);
}

std::size_t TextId::Hash() const { return _text == &s_withoutValue ? 0 : std::hash<const void*>{}(_text); }

bool TextId::IsSame(const TextId& other) const {
    return _text == other._text || (!Value().has_value() && !other.Value().has_value());
}

}  // namespace engine
