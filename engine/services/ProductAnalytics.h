/*
 * Interface for reporting named events, with parameters that keep the caller's order and are each
 * a whole number, a fraction or a text, and for setting user properties.
 */
#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/services/OutsideService.h"

namespace engine {

/// Counts what players do.
class ProductAnalytics : public OutsideService<ProductAnalytics> {
public:
    using Value = std::variant<std::int64_t, double, std::string>;
    using Parameters = std::vector<std::pair<std::string, Value>>;
    virtual void Send(const std::string& event, const Parameters& parameters = {}) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;

    static Owned<ProductAnalytics> MakeEveryday();
};

}  // namespace engine
