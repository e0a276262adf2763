#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Bytes as text, in the standard alphabet with padding.
struct Base64 {
    static std::string Encode(std::string_view bytes);
    static std::optional<std::string> Decode(std::string_view text);  // nothing if it isn't Base64
};

}  // namespace engine
