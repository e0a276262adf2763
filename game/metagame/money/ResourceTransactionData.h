#pragma once
#include <optional>
#include <string>

namespace game {

/// Why something was granted or paid, for the analytics.
struct ResourceTransactionData {
    std::optional<std::string> Reason;
    std::optional<std::string> Details;
    bool operator==(const ResourceTransactionData&) const = default;  // equal to the default: no data
};

}  // namespace game
