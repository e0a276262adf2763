#pragma once
#include <optional>
#include <string>

namespace game {

/// Why something was granted or paid: travels to the analytics.
struct ResourceTransactionData {
    std::optional<std::string> Reason;
    std::optional<std::string> Details;
    bool operator==(const ResourceTransactionData&) const = default;  // the default value: no such data
};

}  // namespace game
