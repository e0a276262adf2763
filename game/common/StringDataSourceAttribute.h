#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct Type;
}

namespace game {
using namespace engine;

/// The texts that an editor offers for an authored field: a list, or the result of a function registered under a type
/// and a name. The game itself never uses them.
class StringDataSourceAttribute {
public:
    using Source = std::vector<std::string> (*)(std::span<const std::string> parameters);
    static bool Register(const Type& type, std::string_view methodName, Source source);

    explicit StringDataSourceAttribute(std::vector<std::string> data) : _data(std::move(data)) {}
    /// If there is no such function, there is no data, and an error is logged.
    StringDataSourceAttribute(const Type& type, std::string_view methodName,
                              std::span<const std::string> parameters = {});

    const std::optional<std::vector<std::string>>& Data() const { return _data; }

private:
    std::optional<std::vector<std::string>> _data;
};

}  // namespace game
