/*
 * Holds the data of an event as a tree of named values. An EventValue is a number, flag, text,
 * list of texts, nested map or list of further values, or nothing when default-constructed.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {
using namespace engine;

/// The data of a statistics event, in the order it was added.
struct EventValue;
using EventData = OrderedMap<std::string, EventValue>;
using EventList = std::vector<EventValue>;
// The map and list are held through shared_ptr, since this type is still incomplete when it names
// them.
struct EventValue {
    EventValue() = default;
    EventValue(bool value) : Value(value) {}
    EventValue(int value) : Value(value) {}
    EventValue(std::int64_t value) : Value(value) {}
    EventValue(float value) : Value(value) {}
    EventValue(double value) : Value(value) {}
    // Without this overload a string literal would turn into bool. The pointer must not be null.
    EventValue(const char* value) : Value(std::string(value)) {}
    EventValue(std::string value) : Value(std::move(value)) {}
    EventValue(std::vector<std::string> value) : Value(std::move(value)) {}
    EventValue(std::shared_ptr<EventData> value) : Value(std::move(value)) {}
    EventValue(std::shared_ptr<EventList> value) : Value(std::move(value)) {}

    std::variant<std::monostate, bool, int, std::int64_t, float, double, std::string, std::vector<std::string>,
                 std::shared_ptr<EventData>, std::shared_ptr<EventList>>
        Value;
};

}  // namespace game
