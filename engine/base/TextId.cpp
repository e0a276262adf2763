#include "engine/base/TextId.h"

#include "engine/base/Errors.h"

namespace engine {

TextId::TextId(std::string_view) { Unwritten("TextId::TextId"); }
TextId TextId::WithoutValue() { Unwritten("TextId::WithoutValue"); }
std::optional<std::string_view> TextId::Value() const { Unwritten("TextId::Value"); }
std::size_t TextId::Hash() const { Unwritten("TextId::Hash"); }
bool TextId::IsSame(const TextId&) const { Unwritten("TextId::IsSame"); }

}  // namespace engine
