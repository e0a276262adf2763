#pragma once
#include <string>
#include <string_view>

#include "engine/base/JsonWriter.h"

namespace engine {

/// Everything sent to outside services, one JSON object per line, in a file in the data folder: the desktop's
/// replacement for their web pages.
struct ServiceLog {
    static void Open(const std::string& file);  // starts a new file; before that nothing is written
    /// {"time": …, "service": "analytics", "event": "level_up", "data": {"level": 3}}
    static void Write(std::string_view service, std::string_view event, const JsonObject& data = {});
};

}  // namespace engine
