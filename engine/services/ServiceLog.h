#pragma once
#include <string>
#include <string_view>

#include "engine/base/JsonWriter.h"

namespace engine {

/// What was told to outside services, one JSON object a line, in a file of the data folder: what a desktop has in place
/// of their web pages.
struct ServiceLog {
    static void Open(const std::string& file);  // anew; until then nothing is written
    /// {"time": …, "service": "analytics", "event": "level_up", "data": {"level": 3}}
    static void Write(std::string_view service, std::string_view event, const JsonObject& data = {});
};

}  // namespace engine
