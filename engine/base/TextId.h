#pragma once
#include <concepts>
#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The text inside every typed id: 8 bytes, three states (missing, no value, text). Compared by value, so a missing id
/// equals one without a value.
class TextId {
public:
    TextId() = default;  // missing
    explicit TextId(std::string_view text);
    static TextId WithoutValue();
    bool IsMissing() const { return _text == nullptr; }
    std::optional<std::string_view> Value() const;
    std::string Text() const { return std::string(Value().value_or("")); }
    std::size_t Hash() const;

protected:
    bool IsSame(const TextId& other) const;

private:
    const void* _text = nullptr;
};

/// struct CharacterId : EntityId<CharacterId> { using EntityId::EntityId; };   comparable only with its own kind
template <class Self> class EntityId : public TextId {
public:
    EntityId() = default;
    explicit EntityId(std::string_view text) : TextId(text) {}
    static Self WithoutValue() {
        Self id;
        static_cast<TextId&>(id) = TextId::WithoutValue();
        return id;
    }
    friend bool operator==(const Self& a, const Self& b) {
        return static_cast<const EntityId&>(a).IsSame(static_cast<const EntityId&>(b));
    }
};

}  // namespace engine

template <class T>
    requires std::derived_from<T, engine::TextId>
struct std::hash<T> {
    std::size_t operator()(const T& id) const { return id.Hash(); }
};
